import {
  afterNextRender,
  computed,
  effect,
  inject,
  Injectable,
  Injector,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { type Observable, Subject, defer, fromEvent, of, take } from 'rxjs';
import { PageInWindow } from '~/core/navigation/page-in-window';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { HistoryEntry, type PageInHistory } from '~/core/navigation/history-entry';
import { holdsEntries, Leaving } from '~/core/navigation/leaving';
import { leadsTo } from '~/core/navigation/leads-to';
import { PageLocation } from '~/core/navigation/page-location';
import { PageFinder } from '~/core/navigation/page-finder';
import type { PageNavigationInfo } from '~/core/navigation/page-outlet';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { idsOf, sameValues } from '~/core/navigation/page-values';
import { PanelWrites } from '~/core/navigation/panel-writes';
import { Viewer } from '~/core/session/viewer';
import { WindowService } from '~/core/window/window-service';
import { LeftPages } from './left-pages';
import { canGoBack, stackAfterBack } from './panel-back-rules';
import type { PanelEntry } from './panel-entry';

/** How long the panel fades out, in ms. Its styles have the same number. */
const FADE_OUT = 200;
/** The longest time between the two presses of a double click, in milliseconds. */
const DOUBLE_CLICK = 500;

export interface OpenOptions {
  /** Closes the other pages in the panel. */
  only?: boolean;
  /** Opens the panel on narrow windows, too. The panel stays when a phone is turned, and Back closes its top page. */
  inPanel?: boolean;
}

export interface LeaveOptions {
  /** The page to return to, by default the page before. */
  backPage?: string;
  /** What was chosen or created, for the `PageParams` of the page that shows next. */
  values?: PageValues;
}

/**
 * Opens pages: in the right side panel, over the main page, on wide windows, and as full pages on narrow ones.
 * The panel is a stack of pages, each with its own parameters.
 *
 *     await this.rightSidePanelService.navigateTo(`edit-rooms/${address.id}`, { cameFrom: 'overview' });
 */
@Injectable({ providedIn: 'root' })
export class RightSidePanelService {
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly navCtrl = inject(CustomNavController);
  private readonly entry = inject(HistoryEntry);
  private readonly location = inject(PageLocation);
  private readonly pages = inject(PageFinder);
  private readonly current = inject(PageInWindow);
  private readonly windowService = inject(WindowService);
  private readonly writes = inject(PanelWrites);
  private readonly leaving = inject(Leaving);
  private readonly leftPages = inject(LeftPages);
  private readonly viewer = inject(Viewer);

  private readonly stack = signal<readonly PanelEntry[]>([]);
  private readonly open = signal(false);
  private readonly fading = signal<ReturnType<typeof setTimeout> | undefined>(undefined);
  private readonly closed = new Subject<void>();
  private isTakingPage = false;
  /** What happens to the open panel when the window turns narrow. */
  private whenNarrow: 'closes' | 'stays' | 'becomesPages' = 'closes';
  /** The element that had the focus when the panel opened, and gets it back. */
  private opener?: Element | null;

  readonly isOpen = this.open.asReadonly();
  /** Whether the panel fades out. It is still drawn then. */
  readonly isClosing = computed(() => this.fading() !== undefined);
  /** The page on top. Undefined while the panel is closed or empty. */
  readonly top = computed(() => this.stack().at(-1));
  readonly canGoBack = computed(() => canGoBack(this.stack()));

  constructor() {
    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (event instanceof NavigationStart && !this.isTakingPage) this.fadeOut();
    });
    this.location.takeSteps({
      wants: (step) => step === 'back' && this.isShown() && (this.takesBack() || this.holdEntries()),
      take: () => this.stepBack(),
    });
    this.leaving.panelHoldsEntries = () => this.isShown() && this.holdEntries();
    fromEvent(window, 'pagehide')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.leftPages.handOver(this.isShown() ? this.stack() : []));
    effect(() => {
      if (!this.windowService.isDesktopRes) untracked(() => void this.leaveWideWindow());
    });
  }

  /** Opens the page of this path. An unknown path, or a function among the values, is reported and opens nothing. */
  async navigateTo(path: string, values: PageValues = {}, options: OpenOptions = {}): Promise<void> {
    const entry = this.entryFor(path, values);
    if (!entry || this.isDoubleClick(path, values)) return;
    if (this.isShown() || this.windowService.isDesktopRes || options.inPanel) {
      this.show({ ...entry, opened: { values, at: performance.now() } }, options.only);
      if (options.inPanel && this.whenNarrow === 'closes') this.whenNarrow = 'stays';
    } else {
      await this.navCtrl.navigateForward(path, entry.params.kept());
    }
  }

  /**
   * Replaces a page that is done, usually a form by its result: no way back leads to the form again. Does nothing if
   * the person has already left the page.
   *
   *     await this.panel.replacePage(this.params, 'success', { header: 'Invoice Paid', buttonRoute: 'bills' });
   */
  async replacePage(page: PageParams, path: string, values: PageValues = {}): Promise<void> {
    const entry = this.isInFront(page) && this.entryFor(path, values);
    if (!entry) return;
    // Forgets what was entered in the pages below: they are done, too.
    const done = (below: PanelEntry) => {
      below.params.isEntered = false;
      return { ...below, heldEntries: false };
    };
    if (this.isShown()) this.stack.update((stack) => [...stack.slice(0, -1).map(done), entry]);
    else await this.navCtrl.navigateRoot(path, entry.params.kept());
  }

  /** Shows the page below. After the last page, the panel stays open and empty until the next page comes. */
  goBack(): void {
    this.goBackInLayers(1);
  }

  goBackInLayers(layers = 1): void {
    this.stack.update((stack) => stack.slice(0, Math.max(0, stack.length - layers)));
  }

  /** Runs at a press on the back arrow of the panel's header. */
  pressBack(): void {
    const bar = this.top()?.page?.header.bar();
    const innerBack = bar?.innerBack();
    if (innerBack) return innerBack();
    const values = bar?.backValues() ?? {};
    const kept = stackAfterBack(this.stack());
    // A page that hands its values back gets them again later, so nothing entered is lost.
    const isLost = !Object.keys(values).length && this.holdEntries(this.stack().slice(kept.length));
    this.leaving.leave(isLost, () => {
      this.stack.set(kept);
      this.top()?.params.set(structuredClone(values));
    });
  }

  /** Runs at Escape, and at a press on the X of the panel's header or beside the panel. */
  pressClose(): void {
    if (this.canClose) this.leaving.leave(this.holdEntries(), () => this.closeRightSidePanel());
  }

  /**
   * Closes a page that is done, wherever it stands. In the panel, the page below shows or the panel closes; on a full
   * page, the page before returns. Does nothing if the person has already left the page while it was saving.
   *
   *     await this.panel.leavePage(this.params, { values: { proId: pro.id } });
   */
  async leavePage(page: PageParams, { backPage, values = {} }: LeaveOptions = {}): Promise<void> {
    if (!this.isInFront(page)) return;
    if (!this.isShown()) {
      await (backPage ? this.navCtrl.navigateBack(backPage, values) : this.navCtrl.back(values));
      return;
    }
    const below = this.stack().slice(0, -1);
    const named = backPage ? below.findLastIndex(({ path }) => leadsTo(backPage, path)) : -1;
    const left = named < 0 ? below : below.slice(0, named + 1);
    (left.at(-1) ?? this.current.page)?.params.set(structuredClone(values));
    if (left.length) this.stack.set(left);
    else this.closeRightSidePanel();
  }

  /**
   * Closes a page that is done and shows the page of this path: goes back to it if it lies behind, and opens it
   * otherwise.
   */
  async returnTo(page: PageParams, path: string, values: PageValues = {}): Promise<void> {
    const isBehind = !this.isShown() || this.stack().some((entry) => leadsTo(path, entry.path));
    if (isBehind) await this.leavePage(page, { backPage: path, values });
    else if (this.isInFront(page) && leadsTo(path, this.router.url)) this.closeRightSidePanel();
    else await this.replacePage(page, path, values);
  }

  /** False at "/to-dos", which shows only the panel: it stays until another page is opened. */
  get canClose(): boolean {
    return this.router.url !== '/to-dos';
  }

  closeRightSidePanel(): void {
    if (this.canClose) this.fadeOut();
  }

  /** Goes back to the page of this path, if it is open further down. Otherwise returns false. */
  goBackTo(path: string): boolean {
    const kept = this.stack().findLastIndex((entry) => leadsTo(path, entry.path));
    if (kept >= 0) this.stack.update((stack) => stack.slice(0, kept + 1));
    return kept >= 0;
  }

  /** Emits once: when the panel closes, or at once if it is closed. */
  panelClosed(): Observable<void> {
    return defer(() => (this.open() ? this.closed.pipe(take(1)) : of(undefined)));
  }

  /** Emits each time the panel closes. */
  afterPanelClosed(): Observable<void> {
    return this.closed.asObservable();
  }

  /** When the window gets wider, moves a full page into the panel as it stands, over the Overview page. */
  async takePage(): Promise<void> {
    const path = this.router.url;
    const found = this.pages.find(path);
    const page = found && this.current.take?.();
    if (!page) return;
    this.show({ path, found, params: page.params, openedBy: this.viewer.userId(), scrolled: {}, page });
    this.whenNarrow = 'becomesPages';
    this.isTakingPage = true;
    await this.navCtrl.navigateRoot('overview').finally(() => (this.isTakingPage = false));
  }

  /**
   * Closes the panel when the window turns narrow, unless entries would be lost. Pages that were full pages before, as
   * when a phone is turned, become full pages again, with the lower ones in the history.
   */
  private async leaveWideWindow(): Promise<void> {
    const top = this.top();
    if (!this.isShown() || this.whenNarrow === 'stays') return;
    if (!top || this.whenNarrow === 'closes') {
      if (this.holdEntries()) return;
      this.leftPages.keep(this.stack());
      return this.fadeOut();
    }
    this.entry.add(this.asFullPages(), true);
    const info: PageNavigationInfo = { page: top.page };
    await this.router.navigateByUrl(top.path, { state: top.params.kept(), info, replaceUrl: true });
  }

  /** The pages of the panel for the browser's history. The page on top is the last. */
  asFullPages(): PageInHistory[] {
    return this.stack().map(({ path, params, scrolled }) => ({ path, values: params.kept(), scrolled }));
  }

  /**
   * Whether the browser's Back closes a page of the panel. If the pages were full pages before, Back leads from the
   * lowest one into the history.
   */
  private takesBack(): boolean {
    if (this.whenNarrow === 'becomesPages') return this.stack().length > 1;
    return this.canClose || this.canGoBack();
  }

  private stepBack(): void {
    if (!this.takesBack()) this.leaving.leave(true, () => this.location.back());
    else if (this.canGoBack() || this.top()?.page?.header.bar()?.innerBack()) this.pressBack();
    else this.pressClose();
  }

  /** Whether closing these pages would lose something that was entered. */
  private holdEntries(entries = this.stack()): boolean {
    return entries.some(({ page, heldEntries }) =>
      page ? holdsEntries(page.component?.location.nativeElement as Element) : heldEntries,
    );
  }

  /** Whether this is the second press of a double click. Some buttons let it through. */
  private isDoubleClick(path: string, values: PageValues): boolean {
    const top = this.isShown() ? this.top() : undefined;
    if (!top?.opened || top.path !== path) return false;
    return performance.now() - top.opened.at < DOUBLE_CLICK && sameValues(values, top.opened.values);
  }

  private entryFor(path: string, values: PageValues): PanelEntry | undefined {
    const found = this.pages.find(path);
    if (!found) {
      console.error(`No page has the path "${path}"`);
      return undefined;
    }
    if (!this.pages.offers(path)) {
      // Lets the route's guard send group managers to another page.
      void this.navCtrl.navigateForward(path);
      return undefined;
    }
    try {
      const params = new PageParams(structuredClone(values), idsOf(found.params));
      this.leftPages.recall(path, params);
      return { path, found, params, openedBy: this.viewer.userId(), scrolled: {} };
    } catch (error) {
      console.error(`The page "${path}" can be opened with plain data only:`, error);
      return undefined;
    }
  }

  private isInFront(page: PageParams): boolean {
    return page === (this.isShown() ? this.top() : this.current.page)?.params;
  }

  private isShown(): boolean {
    return this.open() && !this.isClosing();
  }

  private show(entry: PanelEntry, only = false): void {
    const isNew = !this.isShown();
    // If a page is opened while the panel fades out, the panel stays.
    clearTimeout(this.fading());
    this.fading.set(undefined);
    if (isNew) {
      this.opener = document.activeElement;
      this.whenNarrow = 'closes';
      this.writes.panelOpened();
      this.location.makeRoom();
    }
    this.stack.update((stack) => (isNew || only ? [entry] : [...stack, entry]));
    this.open.set(true);
  }

  private fadeOut(): void {
    if (!this.isShown()) return;
    this.fading.set(setTimeout(() => this.finishClosing(), FADE_OUT));
    afterNextRender(() => this.opener instanceof HTMLElement && this.opener.focus({ preventScroll: true }), {
      injector: this.injector,
    });
  }

  private finishClosing(): void {
    this.fading.set(undefined);
    this.stack.set([]);
    this.open.set(false);
    this.writes.panelClosed();
    this.closed.next();
  }
}
