import type { TableCell, TableRow } from './table-cell';
import { cellOf } from './table-cell';

export interface TableColumn {
  key: string;
  label: string;
  kind: 'select' | 'arrow' | 'content';
  /** Only the first column shows avatars, and only the others can be edited. */
  isFirst: boolean;
}

export function tableColumns(keys: string[], labels: string[]): TableColumn[] {
  return keys.map((key, index) => ({
    key,
    label: labels[index] ?? '',
    kind: key === 'Select' ? 'select' : key === 'last-column' ? 'arrow' : 'content',
    isFirst: index === 0 && key !== 'Select',
  }));
}

const SAMPLE = 200;
// Lengths in characters. No column is thinner than `SHORTEST`. Texts up to `UNBROKEN` stay on one line, however narrow
// the window. Texts longer than `LONGEST` get no more room than that.
const SHORTEST = 6;
const UNBROKEN = 18;
const LONGEST = 36;
/** A longer word may be hyphenated if the column is too narrow for it (`table-component.scss`). */
const LONGEST_WHOLE_WORD = 13;

/**
 * The widths of the columns as a grid template, in the proportions of their texts. They come from the whole list, not
 * from the drawn rows, so that columns stand still while the list is scrolled and sorted.
 */
export function columnWidths(columns: TableColumn[], rows: readonly TableRow[]): string {
  const step = Math.ceil(rows.length / SAMPLE);
  const sample = rows.filter((_, index) => index % step === 0);
  return columns
    .map(({ key, label, kind, isFirst }) => {
      if (kind !== 'content') return kind === 'select' ? '44px' : '50px';
      const lengths = sample.map((row) => textLength(row, key)).sort((a, b) => a - b);
      const usual = lengths[Math.floor(lengths.length * 0.9)] ?? 0;
      // Cells of several lines widen the column even if they are rare: line breaks would make them still higher.
      const lines = sample
        .filter((row) => Array.isArray(cellOf(row, key)))
        .map((row) => textLength(row, key));
      const line = Math.min(Math.max(0, ...lines), UNBROKEN);
      const length = Math.min(Math.max(usual, line, label.length + 2, SHORTEST), LONGEST);
      // If a page sets `--wrap-at`, its texts break between words before the table has to scroll sideways.
      const unbroken = `min(${Math.min(length, UNBROKEN) * 0.58}em + 36px, var(--wrap-at, 100em))`;
      const word = Math.max(0, ...sample.map((row) => wordLength(row, key)));
      return `minmax(max(${unbroken}, ${word * 0.58}em + ${isFirst ? 32 : 22}px, var(--least, 0px)), ${length}fr)`;
    })
    .join(' ');
}

function textLength(row: TableRow, column: string): number {
  return lengthOf(row, column, (text) => text.length);
}

/** The length of the longest word that must stay whole. */
function wordLength(row: TableRow, column: string): number {
  return lengthOf(row, column, (text) =>
    Math.min(Math.max(...text.split(/[\s-]/).map((word) => word.length)), LONGEST_WHOLE_WORD),
  );
}

function lengthOf(row: TableRow, column: string, measure: (text: string) => number): number {
  const cell = cellOf(row, column) ?? {};
  const items: TableCell[] = Array.isArray(cell) ? cell : [cell];
  return Math.max(0, ...items.map((item) => measure(String(item.value ?? '')) + (hasPicture(item) ? 4 : 0)));
}

function hasPicture({ color, icon, initials }: TableCell): boolean {
  return !!(color ?? icon ?? initials);
}
