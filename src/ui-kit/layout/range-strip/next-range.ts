/** The keys of the first and the last cell. Both are null while nothing is chosen. */
export interface CellRange {
  start: string | null;
  end: string | null;
}

/** The range after a press on a cell. Keys compare as texts, which keeps ISO dates and "HH:mm" times in order. */
export function nextRange({ start, end }: CellRange, key: string): CellRange {
  if (start === null) return { start: key, end: null };
  if (end === null) {
    if (key === start) return { start: null, end: null };
    return key < start ? { start: key, end: start } : { start, end: key };
  }
  if (key < start) return { start: key, end };
  if (key > end) return { start, end: key };
  return { start: key, end: null };
}
