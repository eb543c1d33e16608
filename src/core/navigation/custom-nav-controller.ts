import { Injectable, inject } from '@angular/core';
import { NavigationCancel, NavigationEnd, NavigationError, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { leadsTo } from './leads-to';
import { PageLocation } from './page-location';
import type { PageValues } from './page-params';

/**
 * Opens full pages on every width; `RightSidePanelService.navigateTo` chooses between panel and full page. An address
 * is a path of the route table with its ids filled in, perhaps with a query ("overview?propertyId=5"). The page gets
 * the values as its `PageParams`. Each method resolves with whether the page has changed.
 */
@Injectable({ providedIn: 'root' })
export class CustomNavController {
  private readonly router = inject(Router);
  private readonly location = inject(PageLocation);

  navigateForward(address: string, values: PageValues = {}): Promise<boolean> {
    return this.router.navigateByUrl(address, { state: structuredClone(values) });
  }

  /** Ends a flow: the new page replaces the present one, to which nobody can go back. */
  navigateRoot(address: string, values: PageValues = {}): Promise<boolean> {
    return this.router.navigateByUrl(address, { state: structuredClone(values), replaceUrl: true });
  }

  /**
   * Returns to the page of this address as it was left, and adds the values to its own. If the person did not come
   * from there, the page replaces the present one: a way back never adds to the history.
   */
  navigateBack(address: string, values: PageValues = {}): Promise<boolean> {
    const { behind } = this.location;
    const target = behind.findLastIndex((other) => leadsTo(address, other));
    return target < 0 ? this.navigateRoot(address, values) : this.go(target - behind.length, values);
  }

  /** Goes one step back, with values for that page, or to the Overview if a link has opened the present page. */
  back(values: PageValues = {}): Promise<boolean> {
    return this.location.behind.length ? this.go(-1, values) : this.navigateRoot('overview');
  }

  private go(steps: number, values: PageValues): Promise<boolean> {
    const settled = this.router.events.pipe(
      filter(
        (event) =>
          event instanceof NavigationEnd ||
          event instanceof NavigationCancel ||
          event instanceof NavigationError,
      ),
    );
    this.location.historyGo(steps, structuredClone(values));
    return firstValueFrom(settled).then((event) => event instanceof NavigationEnd);
  }
}
