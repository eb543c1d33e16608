import type { SelectItem } from '~/models/select-item';
import { labelOf } from './label-of';

/** The text of a closed list: the labels of the chosen options in the order of the list, or nothing. */
export function choiceText(items: readonly SelectItem<unknown>[], value: unknown): string {
  const chosen = Array.isArray(value)
    ? items.filter((item) => value.includes(item.value))
    : items.filter((item) => item.value === value).slice(0, 1);
  return chosen.map(labelOf).join(', ');
}
