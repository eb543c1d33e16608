import { FormControl, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';

/** A required name. Blanks alone do not count. */
export const titleControl = () =>
  new FormControl('', { nonNullable: true, validators: [Validators.required, CustomValidators.notBlank] });
