/** If the browser never rests, the work runs after this time, in ms. */
const LATEST = 1000;
/** Safari does not say when it is idle, so the work waits this long. */
const GUESS = 200;

/** Runs the work once the next frame is painted and the browser has nothing to do. Call the result to cancel it. */
export function whenIdle(work: () => void): () => void {
  let isCalledOff = false;
  const run = () => isCalledOff || work();
  requestAnimationFrame(() => {
    if (typeof requestIdleCallback === 'function') requestIdleCallback(run, { timeout: LATEST });
    else setTimeout(run, GUESS);
  });
  return () => (isCalledOff = true);
}
