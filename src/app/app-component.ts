import { Component, DestroyRef, type ElementRef, inject, Injector, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationCancel, NavigationEnd, NavigationError, NavigationStart, Router } from '@angular/router';
import { fromEvent } from 'rxjs';
import { MeService } from '~/account/shared/me-service';
import { VisitorWelcome } from '~/auth/visitor-welcome';
import { ErrorReporting } from '~/core/analytics/error-reporting';
import { UtmService } from '~/core/analytics/utm-service';
import { environment } from '~/core/environment/environment';
import { EventsService } from '~/core/events/events-service';
import { SSE_EVENT_TYPES } from '~/core/events/sse-event-types';
import { SseService } from '~/core/events/sse-service';
import { errorMessage, isMissingCode } from '~/core/http/api-error';
import { FullScreenLoadingService } from '~/core/loading/full-screen-loading-service';
import { resetLoadingBars, showLoadingBars } from '~/core/loading/loading';
import { LoadingLayersComponent } from '~/core/loading/loading-layers-component';
import { isModalOpen } from '~/core/modal/open-modals';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { HistoryEntry } from '~/core/navigation/history-entry';
import { type PageData } from '~/core/navigation/page-route';
import { PageOutlet } from '~/core/navigation/page-outlet';
import { AuthState } from '~/core/session/auth-state';
import { ACCOUNT_DELETED, CACHE_ISSUE } from '~/core/session/cache-issue';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { NotificationsQueriesService } from '~/messages/notifications-queries-service';
import { MissingPageComponent } from '~/shell/missing-page-component';
import { DynamicDialogContainerComponent } from '~/shell/panel/dynamic-dialog-container-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { keepFocus } from '~/ui-kit/keep-focus';
import { LoadingBarComponent } from '~/ui-kit/layout/loading-bar/loading-bar-component';
import { DesktopNavComponent } from './side-menu/desktop-nav-component';
import { isOverview } from '~/shell/side-menu/menu-items';
import { MenuService } from '~/shell/side-menu/menu-service';
import { applyAccountColor } from './account-color';
import { BatComponent } from './bat/bat-component';
import { DeepLinks } from './deep-links';
import { GlobalSearch } from './global-search/global-search';
import { GiftCodeBannerComponent } from './gift-code/gift-code-banner-component';
import { startNativeShell } from './native-shell';
import { PageLog } from './page-log';
import { ProductAnalytics } from './product-analytics';
import { SignOut } from './sign-out';

const CACHE_ISSUE_NOTICE =
  'There was an issue with your cache so we logged you out. Please log back in. We apologize for the inconvenience.';

/** Links that create an account. */
const CREATE_ACCOUNT = /^\/create-account\/./;
/** Links that create an account, or begin with a first property. */
const SIGN_UP = /^\/(create-account|add-first-property)\/./;
/** Links that sign somebody in: an expired token on this device must not stop them. */
const SIGN_IN_LINK = /^\/(login|password-recovery)\/.|^\/payment\?(.*&)?token=/;

/** After how many ms the present page shows that the next page is still loading. */
const SLOW_MS = 400;

/** The frame around every screen, and everything that runs beside all of them. */
@Component({
  selector: 'app-root',
  imports: [
    BatComponent,
    DesktopNavComponent,
    DynamicDialogContainerComponent,
    GiftCodeBannerComponent,
    ImageComponent,
    LoadingBarComponent,
    LoadingLayersComponent,
    MissingPageComponent,
    PageOutlet,
  ],
  templateUrl: './app-component.html',
  styleUrl: './app-component.scss',
})
export class AppComponent {
  private readonly router = inject(Router);
  private readonly events = inject(EventsService);
  private readonly authState = inject(AuthState);
  private readonly me = inject(MeService);
  private readonly sse = inject(SseService);
  private readonly util = inject(UtilService);
  private readonly pageLog = inject(PageLog);
  private readonly utm = inject(UtmService);
  private readonly fullScreenLoading = inject(FullScreenLoadingService);
  private readonly visitorWelcome = inject(VisitorWelcome);
  private readonly productAnalytics = inject(ProductAnalytics);
  protected readonly entry = inject(HistoryEntry);
  protected readonly navCtrl = inject(CustomNavController);
  protected readonly windowService = inject(WindowService);
  protected readonly panel = inject(RightSidePanelService);
  protected readonly menu = inject(MenuService);

  private readonly main = viewChild.required<ElementRef<HTMLElement>>('main');

  /** Whether the side menu stands beside the page. Until a guard decides, only a visitor's sign-up link hides it. */
  protected readonly hasMenu = signal(this.authState.signedIn() || !SIGN_UP.test(location.pathname));
  /** Whether the guards gave the shown page the side menu. */
  private menuOfPage = this.hasMenu();
  /** Whether no page has been shown yet. */
  protected readonly isStarting = signal(true);
  /** The address of the visit's first page, if its code could not be loaded. */
  protected readonly missing = signal('');
  /** Ends the notice that the next page is on its way. */
  private arrive = () => {};
  protected readonly isModalOpen = isModalOpen;
  protected readonly hasEnded = this.authState.hasEnded;
  protected readonly isOverview = isOverview;
  protected readonly isHalloween = isHalloween(new Date());

  constructor() {
    const injector = inject(Injector);
    const signOut = inject(SignOut);
    const subscriptions = [
      this.events.subscribe('logout', () => void signOut.signOut()),
      this.events.subscribe('account:deleted', () => {
        localStorage.setItem(ACCOUNT_DELETED, 'true');
        void signOut.signOut('login');
      }),
      this.events.subscribe('authToken:isInvalid', () => void signOut.askToSignInAgain()),
      this.authState.changedElsewhere.subscribe(() => signOut.followOtherTab()),
      this.events.subscribe('auth:complete', () => {
        this.connect();
        void this.productAnalytics.identify();
      }),
      this.events.subscribe('menu:open', () => this.hasMenu.set(true)),
      this.events.subscribe('menu:close', () => this.hasMenu.set(false)),
      this.events.subscribe('updateBackground', applyAccountColor),
    ];
    inject(DestroyRef).onDestroy(() => subscriptions.forEach((subscription) => subscription.unsubscribe()));
    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (event instanceof NavigationStart) this.leavePage(event);
      else if (event instanceof NavigationEnd) this.followPage(event);
      else if (event instanceof NavigationCancel) this.stayOnPage();
      else if (event instanceof NavigationError) this.missPage(event);
    });

    this.connect();
    // Keeps open pages up to date. Most pages of a phone have no bell that would start this service.
    inject(NotificationsQueriesService);
    this.loadAccount();
    applyAccountColor();
    Object.assign(window, { veskAppVersion: environment.version });
    inject(ErrorReporting).start(injector);
    void inject(DeepLinks).follow();
    inject(GlobalSearch).start();
    keepFocus();
    void startNativeShell(injector);
    void this.productAnalytics.start();
    this.tellWhySignedOut();
    // Tells the person if the code behind a press could not be loaded: otherwise nothing would happen.
    fromEvent<PromiseRejectionEvent>(window, 'unhandledrejection')
      .pipe(takeUntilDestroyed())
      .subscribe(({ reason }) => isMissingCode(reason) && this.util.showError(errorMessage(reason)));
  }

  private connect(): void {
    if (this.authState.signedIn()) this.sse.connect(SSE_EVENT_TYPES);
  }

  /**
   * Loads the account, with the language and the look that were chosen on other devices. If the back end is away, the
   * pages say so.
   */
  private loadAccount(): void {
    if (this.authState.signedIn() && !SIGN_IN_LINK.test(location.pathname + location.search))
      this.me.load().catch(() => undefined);
  }

  private leavePage({ url }: NavigationStart): void {
    this.arrive();
    resetLoadingBars();
    this.announceSlowPage();
    this.utm.captureUtmsFromUrl(url);
    // Shows the logo, since the page that creates an account is empty.
    if (CREATE_ACCOUNT.test(url) && this.authState.isAnonymous()) this.fullScreenLoading.show();
  }

  private followPage({ id, urlAfterRedirects }: NavigationEnd): void {
    this.arrive();
    this.isStarting.set(false);
    this.missing.set('');
    this.menuOfPage = this.hasMenu();
    if (!CREATE_ACCOUNT.test(urlAfterRedirects)) this.fullScreenLoading.hide();
    const title =
      (this.router.routerState.snapshot.root.firstChild?.data as PageData | undefined)?.title ?? '';
    document.title = title;
    this.pageLog.note(urlAfterRedirects, title);
    void this.visitorWelcome.greet(urlAfterRedirects);
    // The pressed element is gone with the old page, so the Tab key and screen readers go on from the new page.
    const focusIsLost = id > 1 && document.activeElement === document.body;
    if (focusIsLost) this.main().nativeElement.focus({ preventScroll: true });
  }

  private announceSlowPage(): void {
    const timer = setTimeout(() => (this.arrive = showLoadingBars()), SLOW_MS);
    this.arrive = () => clearTimeout(timer);
  }

  /**
   * Gives the shown page its menu back if the next one is refused or can't be loaded. If another page follows, its
   * guards decide anew.
   */
  private stayOnPage(): void {
    this.arrive();
    this.hasMenu.set(this.menuOfPage);
    this.fullScreenLoading.hide();
  }

  private missPage({ error, url }: NavigationError): void {
    this.stayOnPage();
    if (this.isStarting() && isMissingCode(error)) this.missing.set(url);
  }

  private tellWhySignedOut(): void {
    if (localStorage.getItem(CACHE_ISSUE) === 'true') {
      localStorage.removeItem(CACHE_ISSUE);
      this.util.showError(CACHE_ISSUE_NOTICE, 10_000);
    }
    if (localStorage.getItem(ACCOUNT_DELETED) === 'true') {
      localStorage.removeItem(ACCOUNT_DELETED);
      this.util.showSuccess('Your account is deleted.');
    }
  }
}

function isHalloween(date: Date): boolean {
  return date.getMonth() === 9 && date.getDate() >= 28;
}
