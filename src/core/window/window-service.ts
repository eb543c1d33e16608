import { computed, Injectable, signal } from '@angular/core';
import { debounceTime, fromEvent } from 'rxjs';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

/** The widest narrow window, in px. `src/styles/_breakpoints.scss` has the same number. */
const NARROW = 710;

/**
 * Tells narrow windows (full pages) from desktop ones (side menu, right side panel). Both properties read a signal:
 * templates, `computed` and `effect` follow a resize.
 */
@Injectable({ providedIn: 'root' })
export class WindowService {
  private readonly width = signal(window.innerWidth);
  private readonly isDesktop = computed(() => this.width() > NARROW);

  readonly hostname = window.location.hostname;

  constructor() {
    fromEvent(window, 'resize')
      .pipe(debounceTime(300), takeUntilDestroyed())
      .subscribe(() => this.width.set(window.innerWidth));
  }

  get windowSize(): number {
    return this.width();
  }

  get isDesktopRes(): boolean {
    return this.isDesktop();
  }
}
