/** A line of a cell. */
export interface TableItem {
  value?: string | number | boolean | null;
  /** Allows bold words and links in `value`. Only for our own texts, with every value in them through `escapeHtml`. */
  markup?: boolean;
  /** The address of a picture beside the text. */
  icon?: string | null;
  showIconOnRight?: boolean;
  /** Shows the tag of the property `addressId` in this colour. */
  color?: string | null;
  addressId?: number | null;
  /** Cuts a long text; the whole text is in its tooltip. */
  truncate?: unknown;
  /** Keeps the text on one line, with dots where the column ends: for e-mail addresses, which must not break. */
  oneLine?: boolean;
}

export interface TableCell extends TableItem {
  /** Runs at a press on the content, instead of the row's press. */
  action?: (() => void) | null;
  /** Shows the avatar of the name in `value`; in the first column only. */
  initials?: boolean;
  /** Shows a switch in this state. The table keeps it up to date. */
  toggledOn?: boolean;
  /** A number that can be changed in place; not in the first column. The table keeps `value` up to date. */
  editable?: boolean;
  onEdit?: (value: number) => void;
}

/**
 * A record of the page. Under the key of each column it holds a cell or a list of lines; the rest is what the page
 * needs in its events. A row with an `id` stays chosen and open when a new record replaces it.
 */
export type TableRow = object;

export function cellOf(row: TableRow, column: string): TableCell | TableItem[] | undefined {
  return (row as Record<string, TableCell | TableItem[] | undefined>)[column];
}

/** The text of a line without its formatting. */
export function plainText({ value, markup }: TableItem): string {
  const text = String(value ?? '');
  return markup ? new DOMParser().parseFromString(text, 'text/html').body.textContent : text;
}

let strangers = 0;
const strangerKeys = new WeakMap<TableRow, string>();

/**
 * The row's key. It stays the same when the list is sorted or filtered, and with an `id` also when it is loaded again.
 */
export function rowKey(row: TableRow): string | number {
  const { id } = row as { id?: unknown };
  if (typeof id === 'number' || typeof id === 'string') return id;
  const key = strangerKeys.get(row) ?? `row ${++strangers}`;
  strangerKeys.set(row, key);
  return key;
}
