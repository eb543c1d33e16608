const PAUSE = 500;

/**
 * Every press of the kit that may open a page or pay runs through this: a second press within half a second does
 * nothing, so a double tap neither opens two pages nor pays twice.
 */
export function guardPress(act: () => void): () => void {
  let last = -Infinity;
  return () => {
    const now = performance.now();
    if (now - last < PAUSE) return;
    last = now;
    act();
  };
}
