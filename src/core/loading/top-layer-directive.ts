import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';

/** Lifts a fixed box above everything that is open, modals included: those stand in the browser's top layer. */
@Directive({ selector: '[appTopLayer]', host: { popover: 'manual' } })
export class TopLayerDirective {
  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    afterNextRender(() => liftToTop(nativeElement));
  }
}

/**
 * Lifts a box with the attribute "popover" above everything that is open. Call this again whenever something newer may
 * have opened above the box.
 */
export function liftToTop(element: HTMLElement): void {
  // Missing in older browsers and in unit tests; the box then relies on its z-index.
  if (!('showPopover' in element)) return;
  if (element.matches(':popover-open')) element.hidePopover();
  element.showPopover();
}
