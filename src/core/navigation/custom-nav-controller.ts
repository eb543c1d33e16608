import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { NavigationCancel, NavigationEnd, NavigationError, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import type { PageValues } from './page-params';

/**
 * Opens full pages on every width; `RightSidePanelService.navigateTo` chooses between panel and full page.
 * An address is a path of the route table with its ids filled in, also with a query ("overview?propertyId=5").
 * The values reach the page as its `PageParams`. Each move resolves with whether it took place.
 */
@Injectable({ providedIn: 'root' })
export class CustomNavController {
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  navigateForward(address: string, values: PageValues = {}): Promise<boolean> {
    return this.router.navigateByUrl(address, { state: structuredClone(values) });
  }

  /** Ends a flow: the page takes the place of the present one, which can't be gone back to. */
  navigateRoot(address: string, values: PageValues = {}): Promise<boolean> {
    return this.router.navigateByUrl(address, { state: structuredClone(values), replaceUrl: true });
  }

  /** Returns to the page of this address as it was left, or opens it when the person did not come from there. */
  navigateBack(address: string, values: PageValues = {}): Promise<boolean> {
    const { href } = new URL(address, document.baseURI);
    const entries = window.navigation?.entries() ?? [];
    const here = window.navigation?.currentEntry?.index ?? 0;
    const target = entries.slice(0, here).findLast((entry) => entry.url === href);
    if (!target || Object.keys(values).length) return this.navigateForward(address, values);
    return this.go(target.index - here);
  }

  /** One step back; from a page that was opened by a link, where nothing lies behind it, to the given one. */
  back(otherwise = 'overview'): Promise<boolean> {
    const canGoBack = window.navigation?.canGoBack ?? history.length > 1;
    return canGoBack ? this.go(-1) : this.navigateRoot(otherwise);
  }

  private go(steps: number): Promise<boolean> {
    const settled = this.router.events.pipe(
      filter(
        (event) =>
          event instanceof NavigationEnd ||
          event instanceof NavigationCancel ||
          event instanceof NavigationError,
      ),
    );
    this.location.historyGo(steps);
    return firstValueFrom(settled).then((event) => event instanceof NavigationEnd);
  }
}
