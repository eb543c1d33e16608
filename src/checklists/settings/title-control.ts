import { FormControl, Validators } from '@angular/forms';

/** The name of a list: blanks alone are none. */
export const titleControl = () =>
  new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.pattern(/\S/)] });
