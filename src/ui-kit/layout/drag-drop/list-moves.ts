/** A column of a board, of which only a part is drawn. */
export interface ListColumn {
  /** In English, for the list to translate. */
  name: string;
  /** The place of the first drawn item in the whole column. */
  firstIndex: number;
  /** The height of the undrawn items, in px. */
  roomAbove: number;
  roomBelow: number;
}

export interface ItemMove<T> {
  item: T;
  /** The ids of the lists. */
  from: string;
  to: string;
  /** How many places the item moved down; below 0 if it moved up. Undefined if it has changed the list. */
  steps: number | undefined;
  /** The item's new neighbours. */
  above: T | undefined;
  below: T | undefined;
  by: 'pointer' | 'keyboard';
}
