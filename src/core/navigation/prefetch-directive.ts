import { Directive, inject, input } from '@angular/core';
import { PageFinder } from './page-finder';

/** Loads a page's code when what opens the page is hovered or focused: `[prefetch]="'job/1/2'"`. */
@Directive({
  selector: '[prefetch]',
  host: { '(pointerenter)': 'fetch()', '(focusin)': 'fetch()', '(pointerdown)': 'fetch()' },
})
export class PrefetchDirective {
  private readonly pages = inject(PageFinder);

  readonly prefetch = input<string>();

  protected fetch(): void {
    const path = this.prefetch();
    if (path !== undefined) void this.pages.prefetch(path);
  }
}
