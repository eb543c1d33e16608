import type { SelectItem } from '~/models/select-item';
import { labelOf } from './label-of';

/** Whether a search text finds an option: in the words that the list shows, or in English. */
export function matchesSearch(item: SelectItem<unknown>, search: string): boolean {
  const text = search.trim().toLowerCase();
  return [labelOf(item), item.viewValue].some((label) => label.toLowerCase().includes(text));
}
