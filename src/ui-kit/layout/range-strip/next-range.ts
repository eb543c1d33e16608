/** From one cell to another, by their keys; both null while nothing is chosen. */
export interface CellRange {
  start: string | null;
  end: string | null;
}

/** What is chosen after a press on a cell. Keys compare as texts: ISO dates and "HH:mm" times do so in their order. */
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
