import { Component, input } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { InputComponent } from '~/ui-kit/elements/input/input-component';

/** The person's own first and last name, both required. */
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
  // Puts these fields in one column with those of the form around them.
  styles: ':host { display: contents; }',
})
export class NameFieldsComponent {
  readonly first = input.required<FormControl<string>>();
  readonly last = input.required<FormControl<string>>();
}
