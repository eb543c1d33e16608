import { booleanAttribute, Component, input } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import type { Address } from '~/models/address';
import { AddressEntry } from '~/properties/shared/address-entry/address-entry';
import { AddressEntryComponent } from '~/properties/shared/address-entry/address-entry-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { InputInternationalPhoneComponent } from '~/ui-kit/elements/input-international-phone/input-international-phone-component';

/** `phone` is empty if the form does not ask for it. */
export type AfterFirstProperty = (property: Address, phone: string) => Promise<void> | void;

/** Takes the address of a new account's first property, and creates what is missing: the account, the property. */
@Component({
  selector: 'app-first-property-form',
  imports: [AddressEntryComponent, ButtonComponent, FormDirective, InputInternationalPhoneComponent],
  template: `
    <form class="fields" [veskForm]="entry">
      @if (asksForPhone()) {
        <vesk-input-international-phone [form]="phone" />
      }
      <app-address-entry [entry]="entry" (confirmed)="addsOnConfirmation() && button.press()" />
      <vesk-button #button class="primary full-width" text="Add Property" [action]="add" />
    </form>
  `,
})
export class FirstPropertyFormComponent {
  readonly asksForPhone = input(false, { transform: booleanAttribute });
  /** If set, choosing among suggested addresses also adds the property, without a second press. */
  readonly addsOnConfirmation = input(false, { transform: booleanAttribute });
  /** The pro for whom the property is created. */
  readonly proId = input<number>();
  /** Gives visitors an account. Runs with every press, so anybody else must keep theirs. */
  readonly ensureAccount = input.required<() => Promise<void>>();
  /** Runs once the property exists. If this fails, the form says why, and the next press tries only this again. */
  readonly goOn = input.required<AfterFirstProperty>();

  protected readonly entry = new AddressEntry();
  protected readonly phone = new FormControl('', { nonNullable: true, validators: Validators.required });

  protected readonly add = async () => {
    const address = await this.entry.check();
    if (!address || (this.asksForPhone() && this.phone.invalid)) return;
    try {
      await this.ensureAccount()();
      const proId = this.proId();
      const property = await this.entry.create({ ...address, ...(proId && { homekeeper_id: proId }) });
      await this.goOn()(property, this.phone.value);
    } catch (error) {
      this.entry.error.set(errorMessage(error));
    }
  };
}
