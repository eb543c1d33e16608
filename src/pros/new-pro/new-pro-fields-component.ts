import { Component, input } from '@angular/core';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { InputInternationalPhoneComponent } from '~/ui-kit/elements/input-international-phone/input-international-phone-component';
import type { ProContactForm } from './pro-contact-form';

/**
 * Name, email and phone of a private pro. They complain once the `veskForm` around them was submitted.
 *
 *     protected readonly contact = proContactForm();
 *
 *     <app-new-pro-fields [form]="contact" />
 */
@Component({
  selector: 'app-new-pro-fields',
  imports: [InputComponent, InputInternationalPhoneComponent],
  template: `
    <vesk-input
      icon="assets/svg/person.svg"
      autoComplete="off"
      errorMessage="Please enter a name."
      [label]="nameLabel()"
      [submitted]="submitted()"
      [form]="form().controls.name"
    />
    <vesk-input
      icon="assets/svg/mail.svg"
      type="email"
      autoComplete="off"
      errorMessage="Please enter a valid email."
      [label]="emailLabel()"
      [submitted]="submitted()"
      [form]="form().controls.email"
    />
    <vesk-input-international-phone
      icon="assets/svg/phone-portrait.svg"
      autoComplete="off"
      [errorMessage]="phoneError()"
      [label]="phoneLabel()"
      [submitted]="submitted()"
      [form]="form().controls.phone"
    />
  `,
  host: { class: 'fields' },
})
export class NewProFieldsComponent {
  readonly form = input.required<ProContactForm>();
  /** Where they stand in no `veskForm` of their own, as in a `vesk-form-popup`. */
  readonly submitted = input<boolean>();
  readonly nameLabel = input('Their Name');
  readonly emailLabel = input('Their Email');
  readonly phoneLabel = input('Their Phone');
  readonly phoneError = input('Please enter a valid phone.');
}
