import { translate } from '~/core/translation/translation-service';
import type { SelectItem } from '~/models/select-item';

/** The text of an option in the display language. */
export function labelOf({ viewValue, isName }: SelectItem<unknown>): string {
  return isName ? viewValue : translate(viewValue);
}
