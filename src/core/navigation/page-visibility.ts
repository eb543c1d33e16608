import { DestroyRef, inject, signal } from '@angular/core';

/** Whether a page is on the screen. A kept page lives on while another page is shown in its place. */
export class PageVisibility {
  private readonly shown = signal(true);
  private readonly listeners = new Set<(visible: boolean) => void>();

  /** Polling and drawing pause while this is false. */
  readonly visible = this.shown.asReadonly();

  change(visible: boolean): void {
    if (visible === this.shown()) return;
    this.shown.set(visible);
    for (const listener of [...this.listeners]) listener(visible);
  }

  listen(listener: (visible: boolean) => void): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }
}

/** Runs whenever the kept page returns, but not when first opened. For constructors of pages and their components. */
export function onPageShown(callback: () => void): void {
  listen((visible) => visible && callback());
}

/** Runs whenever the page leaves the screen but is kept. Other pages are destroyed (`DestroyRef`). */
export function onPageHidden(callback: () => void): void {
  listen((visible) => !visible && callback());
}

function listen(listener: (visible: boolean) => void): void {
  // Does nothing outside pages: the frame and modals are never kept.
  const stop = inject(PageVisibility, { optional: true })?.listen(listener);
  if (stop) inject(DestroyRef).onDestroy(stop);
}
