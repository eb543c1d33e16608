import { Injectable, Injector, type Type, inject, runInInjectionContext } from '@angular/core';
import { type Params, type Route, Router, defaultUrlMatcher } from '@angular/router';
import { Viewer } from '../session/viewer';
import type { PageData } from './page-route';

/** The page that a path leads to. */
export interface FoundPage {
  route: Route;
  params: Params;
  queryParams: Params;
}

/** Finds pages in the route table by their path, with ids filled in ("edit-rooms/12"), and loads their code. */
@Injectable({ providedIn: 'root' })
export class PageFinder {
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly viewer = inject(Viewer);
  private readonly components = new Map<Route, Type<unknown>>();

  find(path: string): FoundPage | undefined {
    const { root, queryParams } = this.router.parseUrl(path);
    const group = root.children['primary'] ?? root;
    for (const route of this.router.config) {
      const match = group.segments.length
        ? defaultUrlMatcher(group.segments, group, route)
        : route.path === '' && { consumed: [], posParams: {} };
      if (!match || match.consumed.length < group.segments.length) continue;
      if (typeof route.redirectTo === 'string') return this.find(route.redirectTo);
      const params: Params = {};
      for (const [name, segment] of Object.entries(match.posParams ?? {})) params[name] = segment.path;
      return { route, params, queryParams };
    }
    return undefined;
  }

  /**
   * Whether to show this person a link to the page. Group managers are not offered pages for admins.
   *
   *     @if (pages.offers('add-team')) { … }
   */
  offers(path: string): boolean {
    return !this.viewer.isMember() || !(this.find(path)?.route.data as PageData | undefined)?.admins;
  }

  /** The page's component if its code is loaded, so that the page can be shown at once. */
  loaded(route: Route): Type<unknown> | undefined {
    return this.components.get(route);
  }

  async load(route: Route): Promise<Type<unknown>> {
    const load = () => route.loadComponent?.() as Promise<Type<unknown>> | undefined;
    const component = this.loaded(route) ?? (await runInInjectionContext(this.injector, load));
    if (!component) throw new Error(`The route "${route.path}" has no page`);
    this.components.set(route, component);
    return component;
  }

  /** Loads the component of the page with this path, to show it in a modal. */
  async loadPage(path: string): Promise<Type<unknown>> {
    const found = this.find(path);
    if (!found) throw new Error(`No page has the path "${path}"`);
    return this.load(found.route);
  }

  /** Loads the page's code before it is needed, usually while the pointer rests on what opens the page. */
  async prefetch(path: string): Promise<void> {
    // Without a connection, loads nothing: code that fails once can't be loaded later either.
    if (!navigator.onLine) return;
    const route = this.find(path)?.route;
    // Ignores a failure: it shows when the page is opened.
    if (route?.loadComponent) await this.load(route).catch(() => undefined);
  }
}
