import { Injectable, Injector, inject } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type DetachedRouteHandle,
  Router,
  RouteReuseStrategy,
  destroyDetachedRouteHandle,
} from '@angular/router';
import { CurrentPage } from '~/core/navigation/current-page';
import { idsOf, sameValues, valuesOf } from '~/core/navigation/history-entry';
import type { PageParams } from '~/core/navigation/page-params';
import { WindowService } from '~/core/window/window-service';

/** The main pages, which wait as they were left until the person returns to them. */
const KEPT_PAGES = new Set([
  'overview',
  'schedule',
  'messages',
  'maintenance',
  'checklists',
  'inventory',
  'bills',
  'my-pros',
  'automations/summary',
  'more',
]);
const KEPT_FOR = 3 * 60 * 60 * 1000;

interface KeptPage {
  handle: DetachedRouteHandle;
  params: PageParams | undefined;
  since: number;
}

/**
 * Decides which page object shows a navigation's page. The same path with the same ids and opening values is the
 * same page; anything else gets a new one. Main pages are kept on desktop windows, all others are made anew.
 */
@Injectable({ providedIn: 'root' })
export class CustomRouteReuseStrategy extends RouteReuseStrategy {
  private readonly current = inject(CurrentPage);
  private readonly windowService = inject(WindowService);
  // The router is created with this strategy.
  private readonly injector = inject(Injector);
  private readonly kept = new Map<string, KeptPage>();

  override shouldReuseRoute(next: ActivatedRouteSnapshot, shown: ActivatedRouteSnapshot): boolean {
    if (next.routeConfig !== shown.routeConfig) return false;
    // The root, above all pages.
    if (!next.routeConfig) return true;
    return sameValues(idsOf(next.params), idsOf(shown.params)) && this.isMeant(this.current.page?.params);
  }

  override shouldDetach({ routeConfig }: ActivatedRouteSnapshot): boolean {
    const isShown = this.current.page !== undefined;
    return isShown && this.windowService.isDesktopRes && KEPT_PAGES.has(routeConfig?.path ?? '');
  }

  override store({ routeConfig }: ActivatedRouteSnapshot, handle: DetachedRouteHandle | null): void {
    const path = routeConfig?.path ?? '';
    const former = this.kept.get(path);
    this.kept.delete(path);
    if (!handle) return;
    if (former) destroyDetachedRouteHandle(former.handle);
    this.kept.set(path, { handle, params: this.current.page?.params, since: Date.now() });
  }

  override shouldAttach(route: ActivatedRouteSnapshot): boolean {
    return this.retrieve(route) !== null;
  }

  override retrieve({ routeConfig }: ActivatedRouteSnapshot): DetachedRouteHandle | null {
    const page = this.kept.get(routeConfig?.path ?? '');
    const isYoung = page !== undefined && Date.now() - page.since < KEPT_FOR;
    return isYoung && this.isMeant(page.params) ? page.handle : null;
  }

  /** At sign-out. */
  clearStoredRoutes(): void {
    for (const { handle } of this.kept.values()) destroyDetachedRouteHandle(handle);
    this.kept.clear();
  }

  /** Whether the navigation under way opens the page with these parameters, not another one at its path. */
  private isMeant(params: PageParams | undefined): boolean {
    const navigation = this.injector.get(Router).currentNavigation();
    return params?.match(valuesOf(navigation?.extras.state)) ?? false;
  }
}
