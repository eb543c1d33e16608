import { Location } from '@angular/common';
import { Injectable, Injector, inject } from '@angular/core';
import { Router } from '@angular/router';
import { PageInWindow } from './page-in-window';
import { valuesOf } from './history-entry';

/**
 * The router replaces the history entry when the address stays the same.
 * But the same path opened with other values is another page, and one can go back from it.
 */
@Injectable()
export class PageLocation extends Location {
  // The router is created with this location.
  private readonly injector = inject(Injector);

  override isCurrentPathEqualTo(path: string, query?: string): boolean {
    const { page } = this.injector.get(PageInWindow);
    const navigation = this.injector.get(Router).currentNavigation();
    return (
      super.isCurrentPathEqualTo(path, query) &&
      (!page || page.params.match(valuesOf(navigation?.extras.state)))
    );
  }
}
