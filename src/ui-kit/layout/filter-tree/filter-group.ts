export type FilterValue = string | number;

export interface FilterItem {
  /** Shown as it is, since most are names that people gave. Translate all others first. */
  name: string;
  value: FilterValue;
  /** The chip's picture, if it differs from the group's. */
  image?: string | null;
  /** The colour of the chip's picture. */
  color?: string | null;
}

export interface FilterGroup<Key extends string = string> {
  /** Under this key, the selection holds the group's ticked values. */
  key: Key;
  /** In English, for the filter to translate. */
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
