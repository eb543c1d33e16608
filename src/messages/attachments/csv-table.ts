export const MAX_ROWS = 10;

/** The beginning of a CSV file. */
export interface CsvTable {
  headers: string[];
  rows: string[][];
  /** How many rows the file has below its header. */
  totalRows: number;
}

/** Null if the file has no lines. */
export async function readCsvTable(text: string): Promise<CsvTable | null> {
  const { default: papa } = await import('papaparse');
  const { data } = papa.parse<string[]>(text.replace(/\r\n/g, '\n'), { delimiter: ',' });
  const lines = data.filter((cells) => cells.length > 1 || cells[0]?.trim());
  const [headers, ...rows] = lines.slice(0, MAX_ROWS + 1).map((cells) => cells.map((cell) => cell.trim()));
  return headers ? { headers, rows, totalRows: lines.length - 1 } : null;
}
