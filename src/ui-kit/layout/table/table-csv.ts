import type { TableRow } from './table-cell';
import { cellOf } from './table-cell';

// A text that begins like this would run as a formula in a spreadsheet. Numbers and phone numbers begin with a sign too.
const FORMULA = /^(?:[=@\t\r]|[+-](?![\d\s().,-]*$))/;

/** The rows as a file that spreadsheets open with accents, quotes, line breaks and numbers intact. */
export async function tableCsv(rows: readonly TableRow[], columns: string[]): Promise<Blob> {
  const { default: papa } = await import('papaparse');
  const fields = columns.filter((column) => column !== 'last-column' && column !== ' ');
  const data = rows.map((row) => fields.map((column) => exportedValue(row, column)));
  const csv = papa.unparse({ fields, data }, { escapeFormulae: FORMULA });
  // Without the mark in front, spreadsheets take the file for another encoding.
  return new Blob(['\ufeff', csv], { type: 'text/csv;charset=utf-8' });
}

function exportedValue(row: TableRow, column: string): string | number {
  const cell = cellOf(row, column);
  const value = Array.isArray(cell) ? '' : cell?.value;
  return value === 0 ? 0 : value === true ? 'true' : value || '';
}
