import { csvFile } from '~/core/csv/csv-file';
import type { TableRow } from './table-cell';
import { cellOf, plainText } from './table-cell';

/** The rows with these columns, as a file for spreadsheets. A column without a title is headed by its key. */
export function tableCsv(rows: readonly TableRow[], columns: string[], titles: string[] = []): Promise<Blob> {
  const fields = columns.filter((column) => column !== 'last-column' && column !== ' ');
  return csvFile(
    fields.map((column) => titles[columns.indexOf(column)] ?? column),
    rows.map((row) => fields.map((column) => exportedValue(row, column))),
  );
}

function exportedValue(row: TableRow, column: string): string | number {
  const cell = cellOf(row, column);
  if (!cell || Array.isArray(cell)) return '';
  const value = cell.markup ? plainText(cell) : cell.value;
  return value === 0 ? 0 : value === true ? 'true' : value || '';
}
