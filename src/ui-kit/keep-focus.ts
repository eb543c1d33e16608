import { FOCUSABLE } from '~/core/modal/focusable';
import { isTouch } from './elements/select/is-touch';

/** A question, a menu or the right side panel. */
const LAYER = '[aria-modal="true"], .cdk-overlay-container';

interface Step {
  element: Element;
  /** What stood before it in the same part. */
  earlier: Element[];
}

/**
 * A control that goes away while the keys are on it, such as the cross of a filter, hands the focus to the next one.
 * Browsers would begin again at the top of the page.
 */
export function keepFocus(): void {
  /** From the control that has the focus outwards. */
  let steps: Step[] = [];
  document.addEventListener('focusin', ({ target }) => {
    const element = target as Element;
    const layer = element.closest(LAYER);
    // What is done in a layer may take away what has opened it.
    const below = layer
      ? steps.filter((step) => step.element.isConnected && !layer.contains(step.element))
      : [];
    const isByKey = element.matches(':focus-visible');
    steps = isByKey ? [...stepsFrom(element, layer ?? document.body), ...below] : below;
  });
  // Whoever presses with a pointer goes on from there.
  document.addEventListener('pointerdown', () => (steps = []));
  // So does whoever scrolls on. Long lists then drop the row that has the focus, and the next one would pull them back.
  const letGo = () => {
    const place = steps[0]?.element.getBoundingClientRect();
    if (place?.height && (place.bottom < 0 || place.top > innerHeight)) steps = [];
  };
  document.addEventListener('scroll', letGo, { capture: true, passive: true });
  // A key that is held would press the next control as well.
  document.addEventListener('keydown', (event) => {
    if (event.repeat && event.key === 'Enter' && event.target instanceof HTMLButtonElement)
      event.preventDefault();
  });

  let isWaiting = false;
  new MutationObserver(() => {
    if (isWaiting) return;
    isWaiting = true;
    // Whoever knows a better place has chosen it by then.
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

/** To the next control in the closest part of the page that is still there, else to the last one in it. */
function handOn(steps: Step[]): void {
  let before: Element | undefined;
  for (const { element, earlier } of steps) {
    // What is on its way may bring the next one, or "Try Again" once more.
    if (element.isConnected && element.ariaBusy === 'true') return;
    const control = isThere(element) && controlAfter(before, element);
    if (control) return control.focus();
    // A heading may have gone with the last line below it.
    before = earlier.findLast(({ isConnected }) => isConnected);
  }
}

function controlAfter(before: Element | undefined, part: Element): HTMLElement | undefined {
  const controls = [...part.querySelectorAll<HTMLElement>(FOCUSABLE)]
    .filter(isThere)
    // It would bring up the keyboard.
    .filter((control) => !isTouch() || !control.matches('input, textarea'));
  const isNext = (control: Element) =>
    !before || before.compareDocumentPosition(control) === Node.DOCUMENT_POSITION_FOLLOWING;
  return controls.find(isNext) ?? controls.at(-1);
}

const isThere = (element: Element) =>
  element.checkVisibility({ visibilityProperty: true }) && !element.closest('[inert]');
