import papa from 'papaparse';
import type { z } from 'zod';
import { fail } from '../http.ts';

export type Cells<Column extends string> = Record<Column, string>;

export interface Row<Column extends string> {
  /** The row's number as a spreadsheet counts: row 1 holds the names of the columns. */
  number: number;
  cells: Cells<Column>;
}

// Puts an apostrophe before text that a spreadsheet would run as a formula: at the start of a cell or line, and after
// ";", which separates cells in many languages. A later line that begins like a list item ("- milk") stays as it is.
// Text that already has an apostrophe there gets another, because `restore` always takes one off.
const escape = (cell: string) => cell.replace(/(^|;"*|\n"*(?![+-] ))(?='*[=+\-@\t\r])/g, "$1'");
const restore = (cell: string) => cell.replace(/(^|;"*|\n"*)'(?='*[=+\-@\t\r])/g, '$1');

export const cellsOf = <Column extends string>(
  columns: readonly Column[],
  values: Partial<Record<Column, string | number | null | undefined>>,
) => Object.fromEntries(columns.map((column) => [column, String(values[column] ?? '')])) as Cells<Column>;

/** Writes a line for each row. The mark in front tells spreadsheets the encoding. */
export function writeSheet<Column extends string>(
  columns: readonly Column[],
  rows: Cells<Column>[],
): string[] {
  const lines = rows.map((cells) => papa.unparse([columns.map((column) => escape(cells[column]))]));
  return [`\ufeff${columns.join()}`, ...lines];
}

/**
 * The columns may be in any order, with others between them. A sheet without one of the `optional` columns has no such
 * cells. Skips empty rows.
 */
export function readSheet<Column extends string>(
  columns: readonly Column[],
  text: string,
  optional: readonly string[] = [],
): Row<Column>[] {
  const { data, errors } = papa.parse<string[]>(text, { delimitersToGuess: [',', ';', '\t'] });
  const [header = [], ...lines] = data;
  const broken = errors.find(({ type }) => type === 'Quotes');
  if (broken) refuse({ number: (broken.row ?? 0) + 1 }, 'A quotation mark is not closed.');
  const names = header.map((name) => name.trim().toLowerCase());
  const missing = columns.find((column) => !names.includes(column));
  if (missing) fail(422, `The file has no column "${missing}".`);
  const read = [...columns, ...optional.filter((column) => names.includes(column))];
  return lines.flatMap((line, position) => {
    const number = position + 2;
    if (line.every((cell) => !cell.trim())) return [];
    if (line.length !== names.length) refuse({ number }, 'It does not have one cell for each column.');
    const cells = read.map((column) => [column, restore(line[names.indexOf(column)] ?? '')]);
    return { number, cells: Object.fromEntries(cells) as Cells<Column> };
  });
}

export function refuse({ number }: { number: number }, reason: string): never {
  fail(422, `Row ${number}: ${reason}`);
}

/**
 * The changes that a row makes to a record that was exported as `before`. An emptied cell means null. Unchanged cells
 * are neither checked nor written, so an unchanged file changes nothing.
 */
export function readChange<Column extends string, Schema extends z.ZodType>(
  row: Row<Column>,
  before: Cells<Column> | undefined,
  schema: Schema,
): z.output<Schema> {
  const changed = Object.entries<string>(row.cells)
    .filter(([column, cell]) => cell !== before?.[column as Column])
    .map(([column, cell]) => [column, cell.trim() ? cell : null]);
  const result = schema.safeParse(Object.fromEntries(changed));
  if (result.success) return result.data;
  const [issue] = result.error.issues;
  refuse(row, `${issue?.path.join()}: ${issue?.message}`);
}

/**
 * Finds the record of each row, if there is one. Two rows never share a record. `keys` lists ways to recognise a
 * record, the best first. So a copied row is a new record, and importing a file twice adds nothing twice.
 */
export function pairRows<Column extends string, T>(
  rows: Row<Column>[],
  records: readonly T[],
  toCells: (record: T) => Cells<Column>,
  keys: Column[][],
): Map<Row<Column>, T> {
  const pairs = new Map<Row<Column>, T>();
  for (const columns of keys) {
    const keyOf = (cells: Cells<Column>) => JSON.stringify(columns.map((column) => cells[column].trim()));
    const taken = new Set(pairs.values());
    const free = Map.groupBy(
      records.filter((record) => !taken.has(record)),
      (record) => keyOf(toCells(record)),
    );
    for (const row of rows.filter((row) => !pairs.has(row))) {
      const record = free.get(keyOf(row.cells))?.shift();
      if (record) pairs.set(row, record);
    }
  }
  return pairs;
}
