const CONTROLS = 'a, button, input, select, textarea, summary, [tabindex]';

/**
 * Who presses twice means what the first press has hit. If something else lies there by then, such as a question that has
 * just opened or the next row of a list, the second press does nothing.
 */
export function ignoreStrayPresses(): void {
  let pressed: Element | null = null;
  const check = (event: MouseEvent) => {
    const control = controlAt(event.target as Element);
    if (event.detail === 1) pressed = control;
    // Keys and calls of `click()` count as 0.
    if (event.detail < 2 || control === pressed) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  window.addEventListener('click', check, { capture: true });
}

/** A press on a label goes on to its field. */
function controlAt(target: Element): Element | null {
  return target.closest('label')?.control ?? target.closest(CONTROLS);
}
