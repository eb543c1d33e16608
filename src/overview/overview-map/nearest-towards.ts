interface Spot {
  x: number;
  y: number;
}

const DIRECTIONS: Partial<Record<string, readonly [x: number, y: number]>> = {
  ArrowRight: [1, 0],
  ArrowLeft: [-1, 0],
  ArrowDown: [0, 1],
  ArrowUp: [0, -1],
};

/** The index of the spot to which an arrow key leads: the nearest on that side of `from`. */
export function nearestTowards(key: string, from: Spot, spots: readonly Spot[]): number | undefined {
  const direction = DIRECTIONS[key];
  if (!direction) return undefined;
  const [dx, dy] = direction;
  const [nearest] = spots
    .map((spot, index) => {
      const [x, y] = [spot.x - from.x, spot.y - from.y];
      const along = x * dx + y * dy;
      const aside = Math.abs(x * dy) + Math.abs(y * dx);
      return { index, along, aside };
    })
    .filter(({ along, aside }) => along > 0 && aside <= along * 2)
    .sort((a, b) => a.along + a.aside * 2 - (b.along + b.aside * 2));
  return nearest?.index;
}
