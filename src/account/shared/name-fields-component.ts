import { Component, input } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { InputComponent } from '~/ui-kit/elements/input/input-component';

/** A person's own first and last name, both required. */
@Component({
  selector: 'app-name-fields',
  imports: [InputComponent],
  template: `
    <vesk-input
      isName
      label="First Name"
      icon="assets/svg/person.svg"
      autoComplete="given-name"
      errorMessage="Please enter your first name."
      [form]="first()"
    />
    <vesk-input
      isName
      label="Last Name"
      icon="assets/svg/person.svg"
      autoComplete="family-name"
      errorMessage="Please enter your last name."
      [form]="last()"
    />
  `,
  // The fields of the form around it are in one column with these.
  styles: ':host { display: contents; }',
})
export class NameFieldsComponent {
  readonly first = input.required<FormControl<string>>();
  readonly last = input.required<FormControl<string>>();
}
