import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';

/** Lifts a fixed box above everything that is open, modals included: those stand in the browser's top layer. */
@Directive({ selector: '[appTopLayer]', host: { popover: 'manual' } })
export class TopLayerDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    afterNextRender(() => this.lift());
  }

  /** To be called again when something newer may have opened above the box. */
  lift(): void {
    liftToTop(this.element);
  }
}

/** The same for an element with the attribute "popover" that no template holds. */
export function liftToTop(element: HTMLElement): void {
  // Missing in older browsers and in unit tests; the box then relies on its z-index.
  if (!('showPopover' in element)) return;
  if (element.matches(':popover-open')) element.hidePopover();
  element.showPopover();
}
