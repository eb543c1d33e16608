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
// Lengths in characters: no column is thinner than the first; texts up to the second stay on one line, however narrow
// the window; columns of longer ones get no more room than the third.
const SHORTEST = 6;
const UNBROKEN = 18;
const LONGEST = 36;

/**
 * The widths of the columns as a grid template, in the proportions of their texts. They come from the whole list, not
 * from the drawn rows, so that columns stand still while it is scrolled and sorted.
 */
export function columnWidths(columns: TableColumn[], rows: readonly TableRow[]): string {
  const step = Math.ceil(rows.length / SAMPLE);
  const sample = rows.filter((_, index) => index % step === 0);
  return columns
    .map(({ key, label, kind }) => {
      if (kind !== 'content') return kind === 'select' ? '44px' : '50px';
      const lengths = sample.map((row) => textLength(row, key)).sort((a, b) => a - b);
      const usual = lengths[Math.floor(lengths.length * 0.9)] ?? 0;
      // A cell of several lines is high enough as it is, however rare it may be.
      const lines = sample
        .filter((row) => Array.isArray(cellOf(row, key)))
        .map((row) => textLength(row, key));
      const line = Math.min(Math.max(0, ...lines), UNBROKEN);
      const length = Math.min(Math.max(usual, line, label.length + 2, SHORTEST), LONGEST);
      // With `--wrap-at`, a page lets texts break before its table would have to scroll sideways.
      const unbroken = `min(${Math.min(length, UNBROKEN) * 0.58}em + 36px, var(--wrap-at, 100em))`;
      return `minmax(max(${unbroken}, var(--least, 0px)), ${length}fr)`;
    })
    .join(' ');
}

function textLength(row: TableRow, column: string): number {
  const cell = cellOf(row, column) ?? {};
  const items: TableCell[] = Array.isArray(cell) ? cell : [cell];
  return Math.max(0, ...items.map((item) => String(item.value ?? '').length + (hasPicture(item) ? 4 : 0)));
}

function hasPicture({ color, icon, initials }: TableCell): boolean {
  return !!(color ?? icon ?? initials);
}
