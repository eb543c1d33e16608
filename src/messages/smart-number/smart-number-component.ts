import { Component, computed, inject, input, resource, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { query } from '~/core/data/query';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { UtilService } from '~/core/util/util-service';
import { writeToClipboard } from '~/core/util/write-to-clipboard';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { KeptOnDevice } from '../kept-on-device';
import { CommunicationService } from '../shared/communication-service';
import { type ProxyNumber, formatSmartNumber } from '../shared/proxy-number';
import { SmartNumberOfferComponent } from '../shared/smart-number/smart-number-offer-component';
import { SmartNumberPricingComponent } from '../shared/smart-number/smart-number-pricing-component';

/**
 * The account's smart number of one kind, or the way to it: signing up, adding a card, buying it.
 *
 *     <app-smart-number type="guest" />
 */
@Component({
  selector: 'app-smart-number',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ForAdminsComponent,
    FormsModule,
    ImageComponent,
    SmartNumberOfferComponent,
    SmartNumberPricingComponent,
    TextComponent,
  ],
  templateUrl: './smart-number-component.html',
  styles: `
    :host,
    .steps {
      display: grid;
      gap: 12px;
    }
    .number {
      display: flex;
      align-items: center;
      gap: 10px;
    }
  `,
})
export class SmartNumberComponent {
  private readonly communication = inject(CommunicationService);
  private readonly kept = inject(KeptOnDevice);
  private readonly util = inject(UtilService);

  readonly type = input<ProxyNumber['number_type']>('guest');

  private readonly numbers = query(() => this.communication.proxyNumbers);
  private readonly bought = signal<ProxyNumber[]>([]);
  private readonly own = computed(() => this.among([...this.bought(), ...(this.numbers.data() ?? [])]));
  /** The number as it is shown, or empty. */
  readonly number = computed(() => formatSmartNumber(this.own()?.phone_number ?? ''));
  /** Whether the account had the number before this page opened. */
  readonly isOld = computed(() => !!this.own() && !this.isBuying() && !this.among(this.bought()));
  private readonly isBuying = signal(false);

  protected readonly isOnWaitlist = resource({ loader: () => this.kept.isOnWaitlist(), defaultValue: false });

  protected readonly create = () => this.buy();

  protected copy(): void {
    void this.util.copyToClipBoard(this.number(), { copied: 'Number copied to clipboard.' });
  }

  protected async setOnWaitlist(isOnIt: boolean): Promise<void> {
    this.isOnWaitlist.set(isOnIt);
    await this.kept.setOnWaitlist(isOnIt);
    if (isOnIt) this.util.showSuccess('Added to waitlist.');
  }

  @Loading()
  private async buy(): Promise<void> {
    this.isBuying.set(true);
    try {
      const number = await this.communication.obtainProxyNumber(this.type());
      this.bought.update((bought) => [...bought, number]);
      void this.tellCreated(number);
    } catch (error) {
      this.util.showWarning(errorMessage(error, 'Failed to create number. Please try again.'));
    } finally {
      this.isBuying.set(false);
    }
  }

  /** The purchase does not wait for this: a browser may ask whether to allow copying. */
  private async tellCreated({ phone_number }: ProxyNumber): Promise<void> {
    const isCopied = await writeToClipboard(phone_number).catch(() => false);
    this.util.showSuccess(
      isCopied ? 'Number created successfully and copied to clipboard.' : 'Number created successfully.',
    );
  }

  private among(numbers: readonly ProxyNumber[]): ProxyNumber | undefined {
    return numbers.find(({ number_type }) => number_type === this.type());
  }
}
