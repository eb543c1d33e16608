import { decodeBase64 } from '../media/data-url';
import type { PickedFile } from '../media/picked-file';

export interface CsvRow {
  /** Counted as in a spreadsheet: the first line of the file is row 1. */
  number: number;
  /** The texts of the cells, without blanks around them. */
  cells: string[];
}

/**
 * Reads the rows of a CSV file, except its header, if it has one, and empty rows. Rejects with a message for the person.
 * `columns` are the titles that a header would have.
 */
export async function readCsv(
  file: Pick<PickedFile, 'format' | 'filename' | 'base64String'>,
  columns: readonly string[],
): Promise<CsvRow[]> {
  // The type may be that of an installed spreadsheet program, so the name decides, too.
  if (!file.format.includes('csv') && !/\.csv$/i.test(file.filename))
    throw new Error('Please import a CSV file.');
  const { default: papa } = await import('papaparse');
  // The parser takes one kind of line end, but merged files have several.
  const text = decode(file.base64String).replace(/\r\n?/g, '\n');
  const { data } = papa.parse<string[]>(text, { delimitersToGuess: [',', ';', '\t'] });
  const rows = data
    .map((cells, index) => ({ number: index + 1, cells: cells.map((cell) => cell.trim()) }))
    .slice(isHeader(data[0] ?? [], columns) ? 1 : 0)
    .filter(({ cells }) => cells.some(Boolean));
  if (!rows.length) throw new Error('This file has no rows below its header.');
  return rows;
}

/** Whether a row has a known title, or no digit: people write their own titles, but each record has a digit. */
function isHeader(cells: readonly string[], columns: readonly string[]): boolean {
  const titles = columns.map((title) => title.toLowerCase());
  return cells.some((cell) => titles.includes(cell.trim().toLowerCase())) || !/\d/.test(cells.join());
}

/** UTF-8, or the older encoding that spreadsheets on Windows may still write. */
function decode(base64: string): string {
  const bytes = decodeBase64(base64);
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return new TextDecoder('windows-1252').decode(bytes);
  }
}
