import { type ComponentRef, Directive, type EnvironmentInjector, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type ActivatedRoute, NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { filter } from 'rxjs';
import { CurrentPage } from './current-page';
import { CustomNavController } from './custom-nav-controller';
import { idsOf, sameValues, stateWith, valuesOf } from './history-values';
import { OpenPage } from './open-page';
import { PageParams } from './page-params';

/** What a navigation may carry for the outlet. */
export interface PageNavigationInfo {
  /** A living page that comes from the right side panel. */
  page?: OpenPage;
}

/** Shows the page of the address, and gives each one what belongs to it alone (`OpenPage`). */
@Directive({ selector: 'app-page-outlet' })
export class PageOutlet extends RouterOutlet {
  private readonly router = inject(Router);
  private readonly navCtrl = inject(CustomNavController);
  private readonly current = inject(CurrentPage);
  private readonly kept = new WeakMap<ComponentRef<unknown>, OpenPage>();

  constructor() {
    super();
    this.current.take = () => this.take();
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.noteValues());
  }

  override activateWith(route: ActivatedRoute, environment: EnvironmentInjector): void {
    const info = this.router.currentNavigation()?.extras.info as PageNavigationInfo | undefined;
    if (info?.page?.component) {
      this.kept.set(info.page.component, info.page);
      this.attach(info.page.component, route);
      return;
    }
    const params = new PageParams(this.navCtrl.getParams(false) ?? {}, idsOf(route.snapshot.params));
    const page = new OpenPage(params, environment);
    this.show(page);
    super.activateWith(route, page.injector);
  }

  override deactivate(): void {
    super.deactivate();
    this.current.page = undefined;
  }

  override detach(): ComponentRef<unknown> {
    const page = this.current.page;
    page?.visibility.change(false);
    const component = super.detach() as ComponentRef<unknown>;
    if (page) this.kept.set(component, page);
    return component;
  }

  override attach(component: ComponentRef<unknown>, route: ActivatedRoute): void {
    super.attach(component, route);
    const page = this.kept.get(component);
    if (!page) return;
    this.show(page);
    page.visibility.change(true);
  }

  private take(): OpenPage | undefined {
    const { page } = this.current;
    if (!page) return undefined;
    page.component = super.detach() as ComponentRef<unknown>;
    page.params.onChange = undefined;
    this.current.page = undefined;
    return page;
  }

  private show(page: OpenPage): void {
    this.current.page = page;
    page.params.onChange = () => page === this.current.page && this.noteValues();
  }

  /** Going back and reloading find in the history entry what the page works with. */
  private noteValues(): void {
    const values = this.current.page?.params.kept() ?? {};
    if (!sameValues(values, valuesOf(history.state))) history.replaceState(stateWith(values), '');
  }
}
