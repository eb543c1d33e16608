export interface Label {
  key: string;
  /** The middle of the label's mark. */
  x: number;
  y: number;
  /** The size of the mark with its label. */
  width: number;
  height: number;
}

export type Side = 'right' | 'left';

interface Box {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** Half the width of a mark without its label. */
const DOT = 11;
const GAP = 4;

/**
 * Finds the side of its mark on which each label covers no other label or mark. Labels without such a side are missing.
 * The first labels choose first. A label keeps its side while it can, so that nothing jumps while the map moves.
 */
export function placeLabels(
  labels: readonly Label[],
  /** The part of the map that is seen, from left to right. */
  screen: { left: number; right: number },
  before: ReadonlyMap<string, Side | undefined> = new Map(),
): Map<string, Side> {
  const marks = labels.map(({ x, y }) => boxAt(x - DOT, y, DOT * 2, DOT * 2));
  const taken: Box[] = [];
  const sides = new Map<string, Side>();
  labels.forEach(({ key, x, y, width, height }, index) => {
    const order: Side[] = before.get(key) === 'left' ? ['left', 'right'] : ['right', 'left'];
    for (const side of order) {
      const box = boxAt(side === 'right' ? x - DOT : x + DOT - width, y, width, height);
      const isFree =
        box.left >= screen.left &&
        box.right <= screen.right &&
        !taken.some((other) => overlap(box, other)) &&
        !marks.some((mark, other) => other !== index && overlap(box, mark));
      if (!isFree) continue;
      taken.push(box);
      sides.set(key, side);
      return;
    }
  });
  return sides;
}

function boxAt(left: number, middle: number, width: number, height: number): Box {
  return { left, right: left + width, top: middle - height / 2, bottom: middle + height / 2 };
}

function overlap(a: Box, b: Box): boolean {
  return a.left < b.right + GAP && b.left < a.right + GAP && a.top < b.bottom + GAP && b.top < a.bottom + GAP;
}
