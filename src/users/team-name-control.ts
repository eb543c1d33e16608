import { FormControl, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';

/** A group's name. Blanks alone are none. */
export const teamNameControl = () =>
  new FormControl('', { nonNullable: true, validators: [Validators.required, CustomValidators.notBlank] });
