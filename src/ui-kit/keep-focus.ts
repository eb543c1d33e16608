import { FOCUSABLE } from '~/core/modal/focusable';
import { isTouch } from './elements/select/is-touch';

/** A question, a menu or the right side panel. */
const LAYER = '[aria-modal="true"], .cdk-overlay-container';

interface Step {
  element: Element;
  /** The elements before `element` in the same parent. */
  earlier: Element[];
}

/**
 * If a control with the keyboard focus disappears, such as the cross of a filter, the next control gets the focus.
 * Browsers would begin again at the top of the page.
 */
export function keepFocus(): void {
  /** The focused control and all elements around it, from the inside out. */
  let steps: Step[] = [];
  document.addEventListener('focusin', ({ target }) => {
    const element = target as Element;
    const layer = element.closest(LAYER);
    // While a question, a menu or the panel is open, also remembers the focused control below: an action may remove it.
    const below = layer
      ? steps.filter((step) => step.element.isConnected && !layer.contains(step.element))
      : [];
    const isByKey = element.matches(':focus-visible');
    steps = isByKey ? [...stepsFrom(element, layer ?? document.body), ...below] : below;
  });
  // Forgets the control at a press: people go on from where they press.
  document.addEventListener('pointerdown', () => (steps = []));
  // Forgets a row that is scrolled out of sight: the list drops it, and focusing the next row would pull the list back.
  const letGo = () => {
    const place = steps[0]?.element.getBoundingClientRect();
    if (place?.height && (place.bottom < 0 || place.top > innerHeight)) steps = [];
  };
  document.addEventListener('scroll', letGo, { capture: true, passive: true });
  // A held Enter key must not press the next control, too.
  document.addEventListener('keydown', (event) => {
    if (event.repeat && event.key === 'Enter' && event.target instanceof HTMLButtonElement)
      event.preventDefault();
  });

  let isWaiting = false;
  new MutationObserver(() => {
    if (isWaiting) return;
    isWaiting = true;
    // Waits, because a page that knows a better place puts the focus there.
    setTimeout(() => {
      isWaiting = false;
      const isLost = document.activeElement === document.body && steps[0] && !isThere(steps[0].element);
      if (isLost) handOn(steps);
    }, 100);
  }).observe(document.body, {
    subtree: true,
    childList: true,
    attributeFilter: ['hidden', 'class', 'style', 'inert'],
  });
}

function stepsFrom(element: Element, end: Element): Step[] {
  const steps: Step[] = [];
  for (let e: Element | null = element; e && end.contains(e); e = e.parentElement) {
    const siblings = [...(e.parentElement?.children ?? [])];
    steps.push({ element: e, earlier: siblings.slice(0, siblings.indexOf(e)) });
  }
  return steps;
}

/** Focuses the next control, or else the last, in the closest part of the page that is still there. */
function handOn(steps: Step[]): void {
  let before: Element | undefined;
  for (const { element, earlier } of steps) {
    // Waits while this part is loading: it may bring the next control, or "Try Again" once more.
    if (element.isConnected && element.ariaBusy === 'true') return;
    const control = isThere(element) && controlAfter(before, element);
    if (control) return control.focus();
    // Skips elements that have gone too, such as the heading above.
    before = earlier.findLast(({ isConnected }) => isConnected);
  }
}

function controlAfter(before: Element | undefined, part: Element): HTMLElement | undefined {
  const controls = [...part.querySelectorAll<HTMLElement>(FOCUSABLE)]
    .filter(isThere)
    // Skips text boxes on phones: they bring up the keyboard.
    .filter((control) => !isTouch() || !control.matches('input, textarea'));
  const isNext = (control: Element) =>
    !before || before.compareDocumentPosition(control) === Node.DOCUMENT_POSITION_FOLLOWING;
  return controls.find(isNext) ?? controls.at(-1);
}

const isThere = (element: Element) =>
  element.checkVisibility({ visibilityProperty: true }) && !element.closest('[inert]');
