const CONTROLS = 'a, button, input, select, textarea, summary, [tabindex]';
/** How far apart two presses of one finger on the same place are, in px. Neighbouring controls lie further. */
const SAME_PLACE = 16;

/**
 * Who presses twice means what the first press has hit. If something else lies there by then, such as a question that has
 * just opened or the next row of a list, the second press does nothing.
 */
export function ignoreStrayPresses(): void {
  let last: { control: Element | null; x: number; y: number } | undefined;
  const check = (event: MouseEvent) => {
    const { detail, clientX: x, clientY: y } = event;
    // Keys and calls of `click()` count as 0.
    if (!detail) return;
    const control = controlAt(event.target as Element);
    // Phones also count quick presses on neighbours as one series.
    const isRepeated = detail > 1 && last && Math.hypot(x - last.x, y - last.y) < SAME_PLACE;
    if (isRepeated && control !== last?.control) {
      event.preventDefault();
      event.stopImmediatePropagation();
      // Who goes on pressing where a row has gone means the next one.
      if (last?.control?.isConnected) return;
    }
    last = { control, x, y };
  };
  window.addEventListener('click', check, { capture: true });
}

/** A press on a label goes on to its field. */
function controlAt(target: Element): Element | null {
  return target.closest('label')?.control ?? target.closest(CONTROLS);
}
