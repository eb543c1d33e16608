/** A browser that never rests does the work after so many ms. */
const LATEST = 1000;
/** Safari does not tell when it is idle. */
const GUESS = 200;

/** Runs once the next frame is painted and the browser has nothing else to do. Returns how to call it off. */
export function whenIdle(work: () => void): () => void {
  let isCalledOff = false;
  const run = () => isCalledOff || work();
  requestAnimationFrame(() => {
    if (typeof requestIdleCallback === 'function') requestIdleCallback(run, { timeout: LATEST });
    else setTimeout(run, GUESS);
  });
  return () => (isCalledOff = true);
}
