export type FilterValue = string | number;

export interface FilterItem {
  /** Shown as it is: most are names that people gave. Translate your own words first. */
  name: string;
  value: FilterValue;
  /** The picture of the item's chip, if it differs from the group's. */
  image?: string | null;
  /** The colour of the chip's picture. */
  color?: string | null;
}

export interface FilterGroup<Key extends string = string> {
  /** The key under which the group's ticked values stand in the selection. */
  key: Key;
  /** The name in English. The filter translates it. */
  name: string;
  /** The picture of the group's chips. */
  image?: string;
  items: readonly FilterItem[];
}

/** The ticked values by the key of their group, in the order in which they were ticked. */
export type FilterSelection<Key extends string = string> = Partial<Record<Key, readonly FilterValue[]>>;

/** A value that was ticked or unticked. */
export interface FilterChange<Key extends string = string> {
  key: Key;
  value: FilterValue;
  isTicked: boolean;
}

/** The selection after a change. Values that no group offers (any more) stay in it. */
export function applyFilterChange<Key extends string, Selection extends FilterSelection<Key>>(
  selection: Selection,
  { key, value, isTicked }: FilterChange<Key>,
): Selection {
  const others = (selection[key] ?? []).filter((other) => other !== value);
  return { ...selection, [key]: isTicked ? [...others, value] : others };
}
