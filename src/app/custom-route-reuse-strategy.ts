import { Injectable, Injector, inject } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type DetachedRouteHandle,
  Router,
  RouteReuseStrategy,
} from '@angular/router';
import { PageInWindow } from '~/core/navigation/page-in-window';
import { valuesOf } from '~/core/navigation/history-entry';
import { KeptPages, MAIN_PAGES } from '~/core/navigation/kept-pages';
import type { PageParams } from '~/core/navigation/page-params';
import { idsOf, sameValues } from '~/core/navigation/page-values';
import { WindowService } from '~/core/window/window-service';

/**
 * Decides whether a navigation shows the present page object or a new one. The same path with the same ids and opening
 * values is the same page. Main pages are kept on desktop windows, all others are made anew.
 */
@Injectable({ providedIn: 'root' })
export class CustomRouteReuseStrategy extends RouteReuseStrategy {
  private readonly current = inject(PageInWindow);
  private readonly kept = inject(KeptPages);
  private readonly windowService = inject(WindowService);
  // Injected late, since the router is created with this strategy.
  private readonly injector = inject(Injector);

  override shouldReuseRoute(next: ActivatedRouteSnapshot, shown: ActivatedRouteSnapshot): boolean {
    if (next.routeConfig !== shown.routeConfig) return false;
    // The root route, above all pages.
    if (!next.routeConfig) return true;
    return sameValues(idsOf(next.params), idsOf(shown.params)) && this.isMeant(this.current.page?.params);
  }

  override shouldDetach(route: ActivatedRouteSnapshot): boolean {
    if (!this.current.page || !this.windowService.isDesktopRes) return false;
    // Keeps one page for each path: not the leaving page if another page of its path returns.
    const next = this.injector.get(Router).routerState.snapshot.root.firstChild;
    const makesWay = next?.routeConfig === route.routeConfig && this.shouldAttach(next);
    return MAIN_PAGES.includes(pathOf(route)) && !makesWay;
  }

  override store(route: ActivatedRouteSnapshot, handle: DetachedRouteHandle | null): void {
    const params = this.current.page?.params;
    if (handle && params) this.kept.keep(pathOf(route), handle, params);
    else this.kept.release(pathOf(route));
  }

  override shouldAttach(route: ActivatedRouteSnapshot): boolean {
    return this.retrieve(route) !== null;
  }

  override retrieve(route: ActivatedRouteSnapshot): DetachedRouteHandle | null {
    const page = this.kept.find(pathOf(route));
    return page && this.isMeant(page.params) ? page.handle : null;
  }

  /** Whether the current navigation opens the page with these parameters, not another page at its path. */
  private isMeant(params: PageParams | undefined): boolean {
    const navigation = this.injector.get(Router).currentNavigation();
    return params?.match(valuesOf(navigation?.extras.state)) ?? false;
  }
}

function pathOf(route: ActivatedRouteSnapshot): string {
  return route.routeConfig?.path ?? '';
}
