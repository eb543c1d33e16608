import { FormControl, Validators } from '@angular/forms';

/** A group's name. Blanks alone are none. */
export const teamNameControl = () =>
  new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.pattern(/\S/)] });
