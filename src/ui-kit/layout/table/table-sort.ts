import type { TableRow } from './table-cell';
import { cellOf } from './table-cell';

export interface TableSort {
  /** The key of the column. */
  active: string;
  direction: 'asc' | 'desc' | '';
}

const texts = new Intl.Collator(undefined, { numeric: true, sensitivity: 'base' });

/**
 * Sorts the rows as the person chose at a header, by what the cells show: numbers by size, texts by the alphabet with
 * the numbers in them by size, empty cells last. If cells must sort by something else, `valueOf` returns it: a date, or
 * an amount without its currency.
 */
export function sortRows<Row extends TableRow>(
  rows: readonly Row[],
  { active, direction }: TableSort,
  valueOf: (row: Row, column: string) => string | number | null | undefined = shownValue,
): Row[] {
  if (!direction) return [...rows];
  const sign = direction === 'asc' ? 1 : -1;
  const entries = rows.map((row) => ({ row, value: valueOf(row, active) ?? '' }));
  entries.sort(({ value: a }, { value: b }) => {
    if (a === '' || b === '') return Number(a === '') - Number(b === '');
    const order =
      typeof a === 'number' && typeof b === 'number' ? a - b : texts.compare(String(a), String(b));
    return sign * order;
  });
  return entries.map(({ row }) => row);
}

function shownValue(row: TableRow, column: string): string | number {
  const cell = cellOf(row, column);
  const value = (Array.isArray(cell) ? cell[0] : cell)?.value ?? '';
  return typeof value === 'boolean' ? Number(value) : value;
}
