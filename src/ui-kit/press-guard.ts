const PAUSE = 500;

/** Ignores the same press within half a second, so that a double tap neither opens two pages nor pays twice. */
export function guardPress<T extends unknown[]>(act: (...pressed: T) => void): (...pressed: T) => void {
  let last = -Infinity;
  let lastPressed: unknown[] = [];
  return (...pressed) => {
    const now = performance.now();
    if (now - last < PAUSE && pressed.every((part, index) => part === lastPressed[index])) return;
    last = now;
    lastPressed = pressed;
    act(...pressed);
  };
}
