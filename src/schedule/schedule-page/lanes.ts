/** What something covers in a row of the grid: the tracks from `start` to the one before `end`. */
export interface Span {
  start: number;
  end: number;
}

/** Puts each span into the first lane, from 0, in which it covers no other. Returns them from left to right. */
export function inLanes<T extends Span>(
  spans: readonly T[],
): { placed: (T & { lane: number })[]; lanes: number } {
  const ends: number[] = [];
  const placed = spans
    .toSorted((a, b) => a.start - b.start)
    .map((span) => {
      const free = ends.findIndex((end) => end <= span.start);
      const lane = free < 0 ? ends.length : free;
      ends[lane] = span.end;
      return { ...span, lane };
    });
  return { placed, lanes: ends.length };
}

/** For `grid-column`. The first track of the grid is the property's. */
export function gridColumn({ start, end }: Span): string {
  return `${start + 2} / ${end + 2}`;
}
