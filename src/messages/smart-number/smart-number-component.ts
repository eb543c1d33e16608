import { Component, computed, inject, input, output, resource, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { AuthModalService } from '~/auth/modal/auth-modal-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { Loading } from '~/core/loading/loading';
import { AuthState } from '~/core/session/auth-state';
import { UtilService } from '~/core/util/util-service';
import { writeToClipboard } from '~/core/util/write-to-clipboard';
import { isOnFile } from '~/payments/payment-methods';
import { PaymentMethodsProvider } from '~/payments/payment-methods-provider';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { CommunicationService } from '../communication-service';
import { KeptOnDevice } from '../kept-on-device';
import { type ProxyNumber, formatSmartNumber } from '../proxy-number';

/**
 * The account's smart number of one kind, or the way to it: signing up, adding a card, buying it.
 *
 *     <app-smart-number type="guest" backPage="messages" (created)="goOn()" />
 */
@Component({
  selector: 'app-smart-number',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    FormsModule,
    ImageComponent,
    LoadErrorComponent,
    TextComponent,
  ],
  templateUrl: './smart-number-component.html',
  styles: `
    :host,
    .steps {
      display: grid;
      gap: 12px;
    }
    vesk-load-error:empty {
      display: none;
    }
    .number {
      display: flex;
      align-items: center;
      gap: 10px;
    }
  `,
})
export class SmartNumberComponent {
  private readonly authModal = inject(AuthModalService);
  private readonly communication = inject(CommunicationService);
  private readonly kept = inject(KeptOnDevice);
  private readonly panel = inject(RightSidePanelService);
  private readonly paymentMethods = inject(PaymentMethodsProvider);
  private readonly util = inject(UtilService);
  protected readonly authState = inject(AuthState);

  readonly type = input<ProxyNumber['number_type']>('guest');
  /** Where the form for a card leads back to. */
  readonly backPage = input('messages');
  readonly created = output<ProxyNumber>();

  private readonly numbers = query(() => this.communication.proxyNumbers);
  private readonly bought = signal<ProxyNumber[]>([]);
  private readonly own = computed(() => this.among([...this.bought(), ...(this.numbers.data() ?? [])]));
  /** As it is shown; empty without one. */
  readonly number = computed(() => formatSmartNumber(this.own()?.phone_number ?? ''));
  /** The account had it before. */
  readonly isOld = computed(() => !!this.own() && !this.isBuying() && !this.among(this.bought()));
  private readonly isBuying = signal(false);

  private readonly methods = query(() => (this.authState.isGuest() ? null : this.paymentMethods.methods));
  protected readonly reads = together(this.numbers, this.methods);
  protected readonly hasCard = computed(() => this.methods.data()?.some(isOnFile));
  protected readonly isOnWaitlist = resource({ loader: () => this.kept.isOnWaitlist(), defaultValue: false });

  protected readonly completeSignup = () => void this.authModal.openAuthModal('sign-up');
  protected readonly addPaymentMethod = () =>
    this.panel.navigateTo('payment-methods/payment-method-form', { backPage: this.backPage() });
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
    const number = await this.communication.createProxyNumber(this.type()).catch(async () => {
      // The money may be gone and only the answer lost.
      await this.numbers.refetch();
      return this.own();
    });
    if (number) this.bought.update((bought) => [...bought, number]);
    this.isBuying.set(false);
    if (!number) return this.util.showWarning('Failed to create number. Please try again.');

    this.created.emit(number);
    void this.tellCreated(number);
  }

  /** Apart from the purchase: a browser that asks for leave to copy must not hold the screen. */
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
