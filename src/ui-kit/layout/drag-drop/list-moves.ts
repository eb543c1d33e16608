/** A column of a board, of which only a part is drawn. */
export interface ListColumn {
  /** In English. */
  name: string;
  /** The place in the whole column of the first item that is drawn. */
  firstIndex: number;
  /** The height of what is not drawn, in px. */
  roomAbove: number;
  roomBelow: number;
}

export interface ItemMove<T> {
  item: T;
  /** The ids of the lists. */
  from: string;
  to: string;
  /** Within one list: by how many places it went down, or up when below 0. */
  steps: number | undefined;
  /** Its new neighbours. */
  above: T | undefined;
  below: T | undefined;
  by: 'pointer' | 'keyboard';
}
