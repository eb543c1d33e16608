/**
 * Finds where a spreadsheet would begin a formula. In many languages ";" separates the cells: then a formula may also
 * begin behind a ";" and in each line of a text. A "+" or "-" begins none in a number, a phone number or the later
 * lines of a list.
 */
const FORMULA = /(^|;"*|\n"*(?![+-] ))(?=[=@\t\r]|[+-](?![\d\s().,-]*(?:;|$)))/g;

/** A file that spreadsheets open with accents, quotes, line breaks and numbers intact. */
export async function csvFile(fields: readonly string[], data: (string | number)[][]): Promise<Blob> {
  const { default: papa } = await import('papaparse');
  const csv = papa.unparse([fields, ...data].map((row) => row.map(withoutFormula)));
  // Without the mark in front, spreadsheets take the file for another encoding.
  return new Blob(['\ufeff', csv], { type: 'text/csv;charset=utf-8' });
}

const withoutFormula = (cell: string | number) =>
  typeof cell === 'string' ? cell.replace(FORMULA, "$1'") : cell;
