// A text that begins like this would run as a formula in a spreadsheet. Numbers and phone numbers begin with a sign too.
const FORMULA = /^(?:[=@\t\r]|[+-](?![\d\s().,-]*$))/;

/** A file that spreadsheets open with accents, quotes, line breaks and numbers intact. */
export async function csvFile(fields: readonly string[], data: (string | number)[][]): Promise<Blob> {
  const { default: papa } = await import('papaparse');
  const csv = papa.unparse({ fields: [...fields], data }, { escapeFormulae: FORMULA });
  // Without the mark in front, spreadsheets take the file for another encoding.
  return new Blob(['\ufeff', csv], { type: 'text/csv;charset=utf-8' });
}
