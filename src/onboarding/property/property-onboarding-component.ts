import { Component, inject, Injector, runInInjectionContext, signal } from '@angular/core';
import { FormArray, FormControl, FormGroup } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { keepEntered } from '~/core/forms/keep-entered';
import { FormDirective } from '~/core/forms/form-directive';
import { putBack } from '~/core/forms/put-back';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import {
  type AddressDraft,
  AddressEntry,
  type CheckedEntry,
} from '~/properties/shared/address-entry/address-entry';
import { AddressEntryComponent } from '~/properties/shared/address-entry/address-entry-component';
import { ImportWaysComponent } from '~/properties/shared/import-ways-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputInternationalPhoneComponent } from '~/ui-kit/elements/input-international-phone/input-international-phone-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import type { DirectIntegrationParams } from '../direct-integration/direct-integration-params';
import { stepAddress } from '../shared/onboarding-flow';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { type PropertyStepParams, stepHost } from '../shared/steps/step-host';
import { afterProperties } from './after-properties';

interface Entered {
  phone: string;
  homes: AddressDraft[];
}

/**
 * Adds the account's first properties, by their addresses or in a way for many at once. Parameters:
 * `PropertyStepParams`.
 */
@Component({
  selector: 'app-property-onboarding',
  imports: [
    AddressEntryComponent,
    AlertComponent,
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    ImportWaysComponent,
    InputInternationalPhoneComponent,
    RowComponent,
    StepFrameComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './property-onboarding-component.html',
})
export class PropertyOnboardingComponent {
  private readonly injector = inject(Injector);
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly util = inject(UtilService);
  private readonly host = stepHost();
  private readonly goOn = afterProperties();

  protected readonly integrationPage = stepAddress('directIntegration');
  protected readonly filePage = stepAddress('importCSV');

  /** Whether people need this page. If they come back to it with a property, the goals open instead. */
  protected readonly isNeeded = signal(!this.params.get('redirectAfterProperty'));
  protected readonly entries = signal([new AddressEntry()]);
  private readonly homes = new FormArray(this.entries().map(({ form }) => form));
  protected readonly phone = new FormControl('', { nonNullable: true });
  protected readonly submission = new Submission(new FormGroup({ phone: this.phone }));

  constructor() {
    if (!this.isNeeded()) void this.leaveIfDone();
    this.restoreEntered();
    keepEntered(new FormGroup({ contact: this.submission.form, homes: this.homes }), () => this.entered());
  }

  protected async import(page: string): Promise<void> {
    // Keeps the input, since the page ends when another one covers it.
    this.params.setEntered({ entered: this.entered() });
    const { redirectAfterProperty }: PropertyStepParams = this.params.all();
    if (page === this.filePage) await this.host.open('importCSV', { redirectAfterProperty });
    else await this.host.open('directIntegration', { road: 'property' } satisfies DirectIntegrationParams);
  }

  protected addAnotherProperty(): void {
    const entry = runInInjectionContext(this.injector, () => new AddressEntry());
    this.entries.update((entries) => [...entries, entry]);
    this.homes.push(entry.form);
  }

  protected removeProperty(entry: AddressEntry): void {
    this.entries.update((entries) => entries.filter((other) => other !== entry));
    this.homes.removeAt(this.homes.controls.indexOf(entry.form));
  }

  protected readonly addProperty = async () => {
    const checked = await this.check();
    if (!checked) return;
    try {
      await AddressEntry.createAll(checked);
      await this.becomeHost();
      await this.goOn();
    } catch (error) {
      this.complain(errorMessage(error, 'Error adding properties'));
    }
  };

  private entered(): Entered {
    return { phone: this.phone.value, homes: this.entries().map((entry) => entry.draft()) };
  }

  private restoreEntered(): void {
    const entered = this.params.get<Entered>('entered');
    if (!entered) return;
    putBack(this.phone, entered.phone);
    while (this.entries().length < entered.homes.length) this.addAnotherProperty();
    for (const [index, home] of entered.homes.entries()) this.entries()[index]!.restore(home);
  }

  private async leaveIfDone(): Promise<void> {
    const properties = await this.client.getAddresses().catch(() => []);
    if (properties.length) await this.host.finish(null);
    else this.isNeeded.set(true);
  }

  private async check(): Promise<CheckedEntry[] | null> {
    const isPhoneRight = this.submission.check();
    const entries = this.entries();
    const addresses = await Promise.all(entries.map((entry) => entry.check()));
    const checked = entries.flatMap((entry, index) => {
      const address = addresses[index];
      return address ? [[entry, address] as const] : [];
    });
    if (isPhoneRight && checked.length === entries.length) return checked;

    const messages = entries.flatMap((entry, index) =>
      entry.error()
        ? [
            translate('Property {number}: {message}', {
              number: index + 1,
              message: translate(entry.error()),
            }),
          ]
        : [],
    );
    if (messages.length) this.util.showError(messages.join('\n'));
    else if (entries.some((entry) => entry.toConfirm().length))
      this.util.showWarning('Please confirm your address');
    else this.util.showWarning('Please fill out all fields');
    return null;
  }

  private async becomeHost(): Promise<void> {
    const { first_name, last_name, email } = (await this.client.getClientSettings()).profile;
    const phone = this.phone.value;
    await this.client.saveClientSettings({
      profile: { first_name, last_name, email, account_type: 'rental', ...(phone && { phone }) },
    });
  }

  private complain(message: string): void {
    this.submission.error.set(message);
    this.util.showError(message);
  }
}
