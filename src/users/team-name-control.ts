import { FormControl, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';

/** Blanks alone are no name. */
export const teamNameControl = () =>
  new FormControl('', { nonNullable: true, validators: [Validators.required, CustomValidators.notBlank] });
