const CONTROLS = 'a, button, input, select, textarea, summary, [tabindex]';
/** How far apart two presses on the same place may be, in px. */
const SAME_PLACE = 24;

interface Press {
  control: Element | null;
  x: number;
  y: number;
  /** Everything that could be pressed at that time, so no entries of a closed menu. */
  controls: WeakSet<Element>;
}

/**
 * Ignores the second half of a double press if something else lies there by then, such as a question that has just
 * opened or the next row of a list. The person meant what the first half has hit.
 */
export function ignoreStrayPresses(): void {
  let last: Press | undefined;
  const check = (event: MouseEvent) => {
    const { detail, clientX: x, clientY: y } = event;
    // Presses by a key and calls of `click()` (count 0) always pass.
    if (!detail) return;
    const control = controlAt(event.target as Element);
    const isStray =
      detail > 1 &&
      last &&
      control !== last.control &&
      Math.hypot(x - last.x, y - last.y) < SAME_PLACE &&
      !isNeighbour(control, last);
    if (isStray) {
      event.preventDefault();
      event.stopImmediatePropagation();
      // If the pressed row has gone, people who go on pressing mean the next row.
      if (last?.control?.isConnected) return;
    }
    const controls = [...document.querySelectorAll(CONTROLS)].filter((control) => control.checkVisibility());
    last = { control, x, y, controls: new WeakSet(controls) };
  };
  window.addEventListener('click', check, { capture: true });
}

/**
 * Whether the person means a neighbour of the first control. Phones count quick presses on neighbours, however small,
 * as one series. The neighbour must have been there at the first press, unlike the entries of a new menu, and nothing
 * may have appeared over the first control.
 */
function isNeighbour(control: Element | null, last: Press): boolean {
  const there = document.elementFromPoint(last.x, last.y);
  return !!control && last.controls.has(control) && !!there && controlAt(there) === last.control;
}

/** The pressed control: for a label, its field. */
function controlAt(target: Element): Element | null {
  return target.closest('label')?.control ?? target.closest(CONTROLS);
}
