import { FormControl, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';

/** The name of a list: blanks alone are none. */
export const titleControl = () =>
  new FormControl('', { nonNullable: true, validators: [Validators.required, CustomValidators.notBlank] });
