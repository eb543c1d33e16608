import { effect, ElementRef, inject } from '@angular/core';
import { PageLocation } from './page-location';

/**
 * Lets the browser's Back close what an element has opened over the page, as it closes a modal. Call this where
 * `inject()` works.
 *
 *     closeOnBack(this.isOpen, () => this.isOpen.set(false));
 */
export function closeOnBack(isOpen: () => boolean, close: () => void): void {
  const location = inject(PageLocation);
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  effect((onCleanup) => {
    if (!isOpen()) return;
    // Ignores Back while this page is kept and another is shown.
    onCleanup(location.takeSteps({ wants: () => element.isConnected, take: close }));
  });
}
