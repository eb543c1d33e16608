import type { ObjectModel } from '~/models/genome-category';
import type { RoomObject } from '~/models/room-object';

/**
 * The model that the name field means: the item's own while the name is unchanged, or else the first suggestion with
 * that text. Null if the name is to become a new model.
 */
export function chosenModelId(
  name: string,
  item: Pick<RoomObject, 'name'> & { model: { id: number } },
  suggestions: readonly Pick<ObjectModel, 'id' | 'model'>[] = [],
): number | null {
  if (name === (item.name ?? '')) return item.model.id;
  return suggestions.find(({ model }) => model === name)?.id ?? null;
}
