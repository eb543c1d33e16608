import { type ComponentRef, Directive, ElementRef, type EnvironmentInjector, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type ActivatedRoute, NavigationEnd, NavigationStart, Router, RouterOutlet } from '@angular/router';
import { CurrentPage } from './current-page';
import { CustomNavController } from './custom-nav-controller';
import { idsOf, keepScrollTop, keepValues, keptScrollTop } from './history-entry';
import { OpenPage } from './open-page';
import { PageParams } from './page-params';
import { rememberScroll, restoreScrollTop, scrollTopOf } from './page-scroll';

/** Shows the page of the address, and gives each one what belongs to it alone (`OpenPage`). */
@Directive({ selector: 'app-page-outlet' })
export class PageOutlet extends RouterOutlet {
  private readonly router = inject(Router);
  private readonly navCtrl = inject(CustomNavController);
  private readonly current = inject(CurrentPage);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly kept = new WeakMap<ComponentRef<unknown>, { page: OpenPage; restoreScroll: () => void }>();

  constructor() {
    super();
    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      // A step back or forward has left the entry already.
      if (event instanceof NavigationStart && event.navigationTrigger === 'imperative') {
        keepScrollTop(scrollTopOf(this.frame));
      } else if (event instanceof NavigationEnd) {
        this.keepValues();
      }
    });
  }

  override activateWith(route: ActivatedRoute, environment: EnvironmentInjector): void {
    const params = new PageParams(this.navCtrl.getParams(false) ?? {}, idsOf(route.snapshot.params));
    const page = new OpenPage(params, environment);
    this.show(page);
    super.activateWith(route, page.injector);
    restoreScrollTop(this.frame, keptScrollTop());
  }

  override deactivate(): void {
    super.deactivate();
    this.current.page = undefined;
  }

  override detach(): ComponentRef<unknown> {
    const { page } = this.current;
    const restoreScroll = rememberScroll(this.frame);
    page?.visibility.change(false);
    const component = super.detach() as ComponentRef<unknown>;
    if (page) this.kept.set(component, { page, restoreScroll });
    return component;
  }

  override attach(component: ComponentRef<unknown>, route: ActivatedRoute): void {
    super.attach(component, route);
    const kept = this.kept.get(component);
    if (!kept) return;
    this.show(kept.page);
    kept.restoreScroll();
    kept.page.visibility.change(true);
    // Maps and tables measure themselves anew: the window may have another size than when they left it.
    setTimeout(() => window.dispatchEvent(new Event('resize')));
  }

  private show(page: OpenPage): void {
    this.current.page = page;
    page.params.onChange = () => page === this.current.page && this.keepValues();
  }

  /** Going back and reloading find in the history entry what the page works with. */
  private keepValues(): void {
    keepValues(this.current.page?.params.kept() ?? {});
  }

  private get frame(): Element {
    return this.element.parentElement ?? this.element;
  }
}
