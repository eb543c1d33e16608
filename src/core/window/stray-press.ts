const CONTROLS = 'a, button, input, select, textarea, summary, [tabindex]';
/** How far apart two presses of one finger on the same place are, in px. */
const SAME_PLACE = 24;

interface Press {
  control: Element | null;
  x: number;
  y: number;
  /** All that could be pressed at that time. A closed menu's entries do not count. */
  controls: WeakSet<Element>;
}

/**
 * Who presses twice means what the first press has hit. If something else lies there by then, such as a question that has
 * just opened or the next row of a list, the second press does nothing.
 */
export function ignoreStrayPresses(): void {
  let last: Press | undefined;
  const check = (event: MouseEvent) => {
    const { detail, clientX: x, clientY: y } = event;
    // Keys and calls of `click()` count as 0.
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
      // Who goes on pressing where a row has gone means the next one.
      if (last?.control?.isConnected) return;
    }
    const controls = [...document.querySelectorAll(CONTROLS)].filter((one) => one.checkVisibility());
    last = { control, x, y, controls: new WeakSet(controls) };
  };
  window.addEventListener('click', check, { capture: true });
}

/**
 * Phones also count quick presses on neighbours, however small, as one series. Neither has come up since the first press:
 * not over what was pressed, and not beside it, as a menu does.
 */
function isNeighbour(control: Element | null, last: Press): boolean {
  const there = document.elementFromPoint(last.x, last.y);
  return !!control && last.controls.has(control) && !!there && controlAt(there) === last.control;
}

/** A press on a label goes on to its field. */
function controlAt(target: Element): Element | null {
  return target.closest('label')?.control ?? target.closest(CONTROLS);
}
