import type { ValidatorFn } from '@angular/forms';
import { centsOf } from '~/core/util/cents-of';

/** For a currency field: $0.00 counts as empty. */
export const aboveZero: ValidatorFn = ({ value }) => (centsOf(value) ? null : { required: true });
