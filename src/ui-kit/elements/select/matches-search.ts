import { translate } from '~/core/translation/translation-service';
import type { SelectItem } from '~/models/select-item';

/** Whether an option is found by a text: in the words that the list shows, or in English. */
export function matchesSearch(item: SelectItem<unknown>, search: string): boolean {
  const text = search.trim().toLowerCase();
  return [translate(item.viewValue), item.viewValue].some((label) => label.toLowerCase().includes(text));
}
