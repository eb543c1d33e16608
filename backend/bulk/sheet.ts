import papa from 'papaparse';
import type { z } from 'zod';
import { fail } from '../http.ts';

export type Cells<Column extends string> = Record<Column, string>;

export interface Row<Column extends string> {
  /** As a spreadsheet counts: the names of the columns are row 1. */
  number: number;
  cells: Cells<Column>;
}

// A spreadsheet would run what begins like this. In many languages ";" parts the cells: there it would do so also behind
// that, and in each line of a text, except in those of a list. What has apostrophes in front gets another too, so that
// reading can take one off.
const escape = (cell: string) => cell.replace(/(^|;"*|\n"*(?![+-] ))(?='*[=+\-@\t\r])/g, "$1'");
const restore = (cell: string) => cell.replace(/(^|;"*|\n"*)'(?='*[=+\-@\t\r])/g, '$1');

export const cellsOf = <Column extends string>(
  columns: readonly Column[],
  values: Partial<Record<Column, string | number | null | undefined>>,
) => Object.fromEntries(columns.map((column) => [column, String(values[column] ?? '')])) as Cells<Column>;

/** One line for each row. The mark in front tells spreadsheets the encoding. */
export function writeSheet<Column extends string>(
  columns: readonly Column[],
  rows: Cells<Column>[],
): string[] {
  const lines = rows.map((cells) => papa.unparse([columns.map((column) => escape(cells[column]))]));
  return [`\ufeff${columns.join()}`, ...lines];
}

/** The columns may stand in any order, and among others. Empty rows are passed over. */
export function readSheet<Column extends string>(columns: readonly Column[], text: string): Row<Column>[] {
  const { data, errors } = papa.parse<string[]>(text, { delimitersToGuess: [',', ';', '\t'] });
  const [header = [], ...lines] = data;
  const broken = errors.find(({ type }) => type === 'Quotes');
  if (broken) refuse({ number: (broken.row ?? 0) + 1 }, 'A quotation mark is not closed.');
  const names = header.map((name) => name.trim().toLowerCase());
  const missing = columns.find((column) => !names.includes(column));
  if (missing) fail(422, `The file has no column "${missing}".`);
  return lines.flatMap((line, position) => {
    const number = position + 2;
    if (line.every((cell) => !cell.trim())) return [];
    if (line.length !== names.length) refuse({ number }, 'It does not have one cell for each column.');
    const cells = columns.map((column) => [column, restore(line[names.indexOf(column)] ?? '')]);
    return { number, cells: Object.fromEntries(cells) as Cells<Column> };
  });
}

export function refuse({ number }: { number: number }, reason: string): never {
  fail(422, `Row ${number}: ${reason}`);
}

/**
 * What a row says anew of a record that was exported as `before`; an empty cell says null. The other cells are neither
 * checked nor written, so that a file which comes back as it went changes nothing.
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
 * The record of each row that has one. No record goes to two rows. Each key is a way to know it again, and the earlier
 * ones hold over the later: a copied row is a new record, and a file that is imported twice adds nothing twice.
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
