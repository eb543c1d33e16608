/** Toasts must not cover the box for messages, a floating button, the focused control, or a whole question. */
const KEPT_FREE = 'vesk-message-input, vesk-fab > div, :is(button, input, textarea):focus, .app-modal-sheet';

const MAIN_BUTTONS = 'vesk-button.primary > button';

const GAP = 12;

/**
 * How many pixels the toasts at the foot of the window have to rise, so that they cover nothing that is needed now.
 * `pressed`, the last pressed control, may be pressed again, and not every phone focuses it.
 */
export function riseOf(toasts: HTMLElement, pressed?: Element): number {
  const { offsetTop: top, offsetHeight: height, offsetLeft: left, offsetWidth: width } = toasts;
  const modal = [...document.querySelectorAll('.app-modal-layer')].at(-1);
  const page = modal ?? document;
  // Only the last main button counts: if each card of a list has one, the toasts would hop over every passing card.
  const mainButton = [...page.querySelectorAll(MAIN_BUTTONS)].findLast((button) => button.clientHeight);
  const parts = [...page.querySelectorAll(KEPT_FREE), mainButton, pressed]
    .filter((part) => !!part)
    .filter((part) => page.contains(part) && !toasts.contains(part))
    .map((part) => part.getBoundingClientRect())
    .filter((part) => part.height && part.left < left + width && part.right > left)
    .sort((a, b) => b.bottom - a.bottom);

  let foot = Math.min(top + height, keyboardTop() - GAP);
  for (const part of parts) {
    if (part.top < foot && part.bottom > foot - height) foot = part.top - GAP;
  }
  return Math.min(top + height - foot, top);
}

/** The top of a phone's keyboard, which covers the page. */
function keyboardTop(): number {
  const { visualViewport: seen } = window;
  return seen?.scale === 1 ? seen.offsetTop + seen.height : Infinity;
}
