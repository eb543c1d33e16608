import { Component, input } from '@angular/core';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { InputInternationalPhoneComponent } from '~/ui-kit/elements/input-international-phone/input-international-phone-component';
import type { ProContactForm } from './pro-contact-form';

/**
 * The fields for name, email and phone of a private pro. They show their errors once the `veskForm` around them was
 * submitted. With the class "side-by-side", email and phone share a row on wide windows.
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
      isName
      icon="assets/svg/person.svg"
      autoComplete="off"
      errorMessage="Please enter a name."
      [label]="nameLabel()"
      [submitted]="submitted()"
      [form]="form().controls.name"
    />
    <div class="fields">
      <vesk-input
        icon="assets/svg/mail.svg"
        type="email"
        autoComplete="off"
        [errorMessage]="emailError()"
        [label]="emailLabel()"
        [submitted]="submitted()"
        [form]="form().controls.email"
      />
      <vesk-input-international-phone
        autoComplete="off"
        [errorMessage]="phoneError()"
        [label]="phoneLabel()"
        [submitted]="submitted()"
        [form]="form().controls.phone"
      />
    </div>
  `,
  styles: `
    @use 'breakpoints';

    @include breakpoints.desktop {
      :host(.side-by-side) div {
        grid-template-columns: repeat(2, minmax(0, 1fr));
      }
    }
  `,
  host: { class: 'fields' },
})
export class NewProFieldsComponent {
  readonly form = input.required<ProContactForm>();
  /** Whether the form was submitted, if no `veskForm` is around the fields, as in a `vesk-form-popup`. */
  readonly submitted = input<boolean>();
  readonly nameLabel = input('Their Name');
  readonly emailLabel = input('Their Email');
  readonly emailError = input('Please enter a valid email.');
  readonly phoneLabel = input('Their Phone');
  readonly phoneError = input('Please enter a valid phone.');
}
