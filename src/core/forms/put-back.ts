import { type AbstractControl, FormArray, FormGroup } from '@angular/forms';
import { sameValues } from '../navigation/page-values';

/** The text that a reload makes of a `Date`. */
const MOMENT = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/;

/**
 * Fills a new form, or one field, with what the person had entered in an earlier form. Values that differ count as the
 * person's changes: no stored value replaces them, and the person is asked before leaving.
 */
export function putBack(control: AbstractControl, entered: unknown): void {
  if (entered === undefined || sameValues({ value: entered }, { value: control.value })) return;
  if (control instanceof FormGroup || control instanceof FormArray) {
    const parts = new Map(Object.entries((entered as object | null) ?? {}));
    for (const [name, part] of Object.entries<AbstractControl>(control.controls))
      putBack(part, parts.get(name));
    return;
  }
  control.setValue(typeof entered === 'string' && MOMENT.test(entered) ? new Date(entered) : entered);
  control.markAsDirty();
}
