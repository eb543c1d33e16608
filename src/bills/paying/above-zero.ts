import type { ValidatorFn } from '@angular/forms';
import { centsOf } from '~/core/util/cents-of';

/** Makes a currency field count as empty at $0.00. */
export const aboveZero: ValidatorFn = ({ value }) => (centsOf(value) ? null : { required: true });
