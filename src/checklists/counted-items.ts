import type { GenomeCategory } from '~/models/genome-category';
import type { RoomObject } from '~/models/room-object';
import type { Suggestion } from '~/ui-kit/elements/auto-complete/suggestion';

export interface ItemSuggestion extends Suggestion {
  categoryId: number | null;
}

/** The categories of the items that a to-do can count. */
export const consumableChoices = (categories: readonly GenomeCategory[]) =>
  categories
    .filter(({ consumable }) => consumable)
    .map(({ id, name, default_icon_url }) => ({ value: id, viewValue: name, icon: default_icon_url }));

/** Suggests each item once, though many properties have it. The same key means the same item. */
export function itemSuggestions(
  items: readonly RoomObject[],
  keyOf = (name: string) => name,
): ItemSuggestion[] {
  const byName = new Map<string, ItemSuggestion>();
  for (const { name, model } of items) {
    if (byName.has(keyOf(name))) continue;
    const category = model?.category;
    byName.set(keyOf(name), {
      value: name,
      display: name,
      hint: category?.name,
      categoryId: category?.id ?? null,
    });
  }
  return [...byName.values()];
}
