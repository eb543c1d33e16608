/** A column of a board, of which only a part is drawn. */
export interface ListColumn {
  /** The name in English. The list translates it. */
  name: string;
  /** The place of the first drawn item in the whole column. */
  firstIndex: number;
  /** The height of the items that are not drawn, in px. */
  roomAbove: number;
  roomBelow: number;
}

export interface ItemMove<T> {
  item: T;
  /** The ids of the lists. */
  from: string;
  to: string;
  /** How many places the item went down, or up if below 0. Undefined if it has changed the list. */
  steps: number | undefined;
  /** The new neighbours of the item. */
  above: T | undefined;
  below: T | undefined;
  by: 'pointer' | 'keyboard';
}
