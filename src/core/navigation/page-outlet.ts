import { type ComponentRef, Directive, ElementRef, type EnvironmentInjector, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type ActivatedRoute, NavigationEnd, NavigationStart, Router, RouterOutlet } from '@angular/router';
import { Subject, fromEvent, throttleTime } from 'rxjs';
import { PageInWindow } from './page-in-window';
import { HistoryEntry } from './history-entry';
import { PageInstance } from './page-instance';
import { PageParams } from './page-params';
import { idsOf } from './page-values';
import { rememberScroll, restoreScroll, scrollPlaces } from './page-scroll';

/** The shortest time between two changes of the history, in ms. Safari refuses changes as frequent as typing. */
const PAUSE = 400;

/** What a navigation may bring along: a living page from the right side panel. */
export interface PageNavigationInfo {
  page?: PageInstance;
}

/** Shows the page of the address, and gives each page what belongs to it alone (`PageInstance`). */
@Directive({ selector: 'app-page-outlet' })
export class PageOutlet extends RouterOutlet {
  private readonly router = inject(Router);
  private readonly entry = inject(HistoryEntry);
  private readonly current = inject(PageInWindow);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly kept = new WeakMap<ComponentRef<unknown>, PageInstance>();
  /**
   * The `unwritten` changes of the last page at each position of the history. A page may be left in the middle of a
   * word, or learn later that its record was created. Only the current entry can be written, so such changes wait here.
   */
  private readonly unwritten = new Map<number, PageInstance['unwritten']>();
  private readonly changes = new Subject<void>();
  /** The position of the shown page's entry. During a step back, the current entry is already another one. */
  private position = 0;

  constructor() {
    super();
    this.current.take = () => this.take();
    this.current.place = () => this.frame;
    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      // A step back or forward has already left the page's history entry, so it is too late to write there.
      if (event instanceof NavigationStart && event.navigationTrigger === 'imperative') {
        this.keepPage();
      } else if (event instanceof NavigationEnd) {
        this.position = this.entry.position;
        this.keepValues();
      }
    });
    // Keeps the page's values and scroll position before a reload. At "pagehide", browsers would drop them.
    fromEvent(window, 'beforeunload')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.keepPage());
    this.changes
      .pipe(throttleTime(PAUSE, undefined, { leading: true, trailing: true }), takeUntilDestroyed())
      .subscribe(() => this.keepChanges());
  }

  override activateWith(route: ActivatedRoute, environment: EnvironmentInjector): void {
    const navigation = this.router.currentNavigation();
    const info = navigation?.extras.info as PageNavigationInfo | undefined;
    if (info?.page?.component) {
      info.page.restoreScroll = rememberScroll(info.page.component.location.nativeElement as Element);
      this.kept.set(info.page.component, info.page);
      this.attach(info.page.component, route);
      return;
    }
    const params = new PageParams(this.entry.values, idsOf(route.snapshot.params));
    const unwritten = navigation?.trigger === 'popstate' && this.unwritten.get(this.entry.position);
    if (unwritten) params.set(Object.fromEntries(unwritten));
    const page = new PageInstance(params, environment);
    this.show(page);
    super.activateWith(route, page.injector);
    restoreScroll(this.frame, this.entry.scrolled);
  }

  override deactivate(): void {
    // The current entry already belongs to the next page, and must not get this page's last changes.
    this.current.page = undefined;
    super.deactivate();
  }

  override detach(): ComponentRef<unknown> {
    this.current.page?.visibility.change(false);
    return this.takeOut();
  }

  override attach(component: ComponentRef<unknown>, route: ActivatedRoute): void {
    super.attach(component, route);
    const page = this.kept.get(component);
    if (!page) return;
    this.show(page);
    page.inPanel.set(false);
    page.restoreScroll?.();
    page.visibility.change(true);
    // The window's size may have changed while the page was away, so maps and tables measure themselves anew.
    setTimeout(() => window.dispatchEvent(new Event('resize')));
  }

  private take(): PageInstance | undefined {
    const { page } = this.current;
    if (!page) return undefined;
    page.component = this.takeOut();
    page.params.onChange = undefined;
    this.current.page = undefined;
    return page;
  }

  private takeOut(): ComponentRef<unknown> {
    const { page } = this.current;
    if (page) page.restoreScroll = rememberScroll(this.frame);
    const component = super.detach() as ComponentRef<unknown>;
    if (page) this.kept.set(component, page);
    return component;
  }

  private show(page: PageInstance): void {
    this.current.page = page;
    const { unwritten } = page;
    this.current.follow = () => {
      this.position = this.entry.position;
      this.unwritten.set(this.position, unwritten);
    };
    this.current.follow();
    page.params.onChange = (change) => {
      for (const [name, value] of Object.entries(change)) unwritten.set(name, value);
      this.changes.next();
    };
  }

  private keepPage(): void {
    if (!this.current.page) return;
    this.keepChanges();
    this.entry.scrolled = scrollPlaces(this.frame);
  }

  private keepChanges(): void {
    const isBehind = this.current.page?.unwritten.size;
    if (isBehind && this.position === this.entry.position) this.keepValues();
  }

  /** Writes the page's values into the history entry, for a step back or a reload. */
  private keepValues(): void {
    this.entry.values = this.current.page?.params.kept() ?? {};
    this.current.page?.unwritten.clear();
  }

  private get frame(): Element {
    return this.element.parentElement ?? this.element;
  }
}
