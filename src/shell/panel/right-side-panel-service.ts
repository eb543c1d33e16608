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
import { type Observable, Subject, defer, of, take } from 'rxjs';
import { PageInWindow } from '~/core/navigation/page-in-window';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageFinder } from '~/core/navigation/page-finder';
import type { PageNavigationInfo } from '~/core/navigation/page-outlet';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { idsOf } from '~/core/navigation/page-values';
import { PanelWrites } from '~/core/navigation/panel-writes';
import { WindowService } from '~/core/window/window-service';
import { canGoBack, stackAfterBack } from './panel-back-rules';
import type { PanelEntry } from './panel-entry';

/** In milliseconds; the same number stands in the host's styles. */
const FADE_OUT = 200;

export interface OpenOptions {
  /** The panel's only page, in place of those that are open in it. */
  only?: boolean;
  /** In the panel on narrow windows too. */
  inPanel?: boolean;
}

/** A text that a page hands to the AI chat; "prefill" puts it into the chat's input. */
export interface SendMessageAction {
  type: string;
  message: string;
  metadata?: unknown;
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
  private readonly pages = inject(PageFinder);
  private readonly current = inject(PageInWindow);
  private readonly windowService = inject(WindowService);
  private readonly writes = inject(PanelWrites);

  private readonly stack = signal<readonly PanelEntry[]>([]);
  private readonly open = signal(false);
  private readonly fading = signal<ReturnType<typeof setTimeout> | undefined>(undefined);
  private readonly closed = new Subject<void>();
  private readonly messages = new Subject<SendMessageAction>();
  private isTakingPage = false;
  /** What had the focus when the panel opened, and gets it back. */
  private opener?: Element | null;

  readonly isOpen = this.open.asReadonly();
  /** It fades out, and is still drawn. */
  readonly isClosing = computed(() => this.fading() !== undefined);
  /** The page on top. None in the moment between a page's last `goBack` and the next page. */
  readonly top = computed(() => this.stack().at(-1));
  readonly canGoBack = computed(() => canGoBack(this.stack()));
  readonly sendMessageAction$ = this.messages.asObservable();

  constructor() {
    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (event instanceof NavigationStart && !this.isTakingPage) this.fadeOut();
    });
    effect(() => {
      if (!this.windowService.isDesktopRes) untracked(() => void this.leaveWideWindow());
    });
  }

  /** Opens the page of this path. An address that no route has is reported on the console and opens nothing. */
  async navigateTo(path: string, values: PageValues = {}, options: OpenOptions = {}): Promise<void> {
    const found = this.pages.find(path);
    if (!found) {
      console.error(`No page has the path "${path}"`);
    } else if (this.isShown() || this.windowService.isDesktopRes || options.inPanel) {
      const params = new PageParams(structuredClone(values), idsOf(found.params));
      this.show({ path, found, params, scrollTop: 0 }, options.only);
    } else {
      await this.navCtrl.navigateForward(path, values);
    }
  }

  /** Shows the page below. After the only page the panel stays open and empty, for a page to follow. */
  goBack(): void {
    this.goBackInLayers(1);
  }

  goBackInLayers(layers = 1): void {
    this.stack.update((stack) => stack.slice(0, Math.max(0, stack.length - layers)));
  }

  /** The back arrow of the panel's header. */
  pressBack(): void {
    this.stack.update(stackAfterBack);
  }

  /**
   * A page that is done names itself by its parameters, wherever it stands: in the panel the page below shows or the
   * panel closes, a full page gives way to `backPage` or to the page before it. Nothing happens when the person has
   * left it already, while it was saving.
   */
  async leavePage(page: PageParams, backPage?: string): Promise<void> {
    if (this.isShown()) {
      if (this.top()?.params !== page) return;
      if (this.stack().length > 1) this.goBack();
      else this.closeRightSidePanel();
    } else if (this.current.page?.params === page) {
      await (backPage ? this.navCtrl.navigateBack(backPage) : this.navCtrl.back());
    }
  }

  /** On the address "/to-dos" the panel is the page: it stays until another page is opened. */
  get canClose(): boolean {
    return this.router.url !== '/to-dos';
  }

  closeRightSidePanel(): void {
    if (this.canClose) this.fadeOut();
  }

  /** Emits once, when the panel is or becomes closed. */
  panelClosed(): Observable<void> {
    return defer(() => (this.open() ? this.closed.pipe(take(1)) : of(undefined)));
  }

  /** Emits each time the panel closes. */
  afterPanelClosed(): Observable<void> {
    return this.closed.asObservable();
  }

  /** The window became wider: the full page goes on in the panel, as it stands, over the Overview page. */
  async takePage(): Promise<void> {
    const path = this.router.url;
    const found = this.pages.find(path);
    const page = found && this.current.take?.();
    if (!page) return;
    this.show({ path, found, params: page.params, scrollTop: 0, page, cameFromWindow: true });
    this.isTakingPage = true;
    await this.navCtrl.navigateRoot('overview').finally(() => (this.isTakingPage = false));
  }

  emitSendMessageAction(type: string, message: string, metadata?: unknown): void {
    this.messages.next({ type, message, metadata });
  }

  /**
   * Narrow windows have no panel. What came from a full page, as when a phone is turned, goes back to being one:
   * nobody loses a half-filled form.
   */
  private async leaveWideWindow(): Promise<void> {
    const top = this.top();
    if (!this.isShown()) return;
    if (top?.page && this.stack()[0]?.cameFromWindow) {
      const info: PageNavigationInfo = { page: top.page };
      await this.router.navigateByUrl(top.path, { state: top.params.kept(), info, replaceUrl: true });
    } else {
      this.fadeOut();
    }
  }

  private isShown(): boolean {
    return this.open() && !this.isClosing();
  }

  private show(entry: PanelEntry, only = false): void {
    const isNew = !this.isShown();
    // Opened again while it fades out, the panel stays.
    clearTimeout(this.fading());
    this.fading.set(undefined);
    if (isNew) {
      this.opener = document.activeElement;
      this.writes.panelOpened();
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
