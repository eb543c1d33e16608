import { DestroyRef, inject, signal } from '@angular/core';

/** Whether a page is on the screen. A kept page lives on while another one stands in its place. */
export class PageVisibility {
  private readonly shown = signal(true);
  private readonly listeners = new Set<(visible: boolean) => void>();

  /** What polls or draws rests while this is false. */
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

/** Runs whenever the kept page comes back, not when it is first opened. For constructors of pages and what is in them. */
export function onPageShown(callback: () => void): void {
  listen((visible) => visible && callback());
}

/** Runs whenever the page goes but is kept. A page that is not kept is destroyed (`DestroyRef`). */
export function onPageHidden(callback: () => void): void {
  listen((visible) => !visible && callback());
}

function listen(listener: (visible: boolean) => void): void {
  // Outside of pages (the frame, modals) nothing is ever kept.
  const stop = inject(PageVisibility, { optional: true })?.listen(listener);
  if (stop) inject(DestroyRef).onDestroy(stop);
}
