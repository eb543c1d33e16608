import { Component, computed, DestroyRef, effect, inject, signal, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { ClientService } from '~/account/shared/client-service';
import { AgentsProvider } from '~/ai/shared/agents-provider';
import { query } from '~/core/data/query';
import { EventsService } from '~/core/events/events-service';
import { Leaving } from '~/core/navigation/leaving';
import { PageFinder } from '~/core/navigation/page-finder';
import { PagesAhead } from '~/core/navigation/pages-ahead';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { NotificationsQueriesService } from '~/messages/notifications-queries-service';
import { CommunicationService } from '~/messages/shared/communication-service';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { accountLogo } from '~/shell/account-logo';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { isCurrentArea, isOnEmployerTour, type MenuItem, menuItems } from '~/shell/side-menu/menu-items';
import { readProfile } from '~/shell/side-menu/menu-profile';
import { MenuService } from '~/shell/side-menu/menu-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { AiLoaderComponent } from '~/ui-kit/layout/ai-loader/ai-loader-component';
import { AutomationProgressComponent } from './automation-progress-component';
import { MenuAccountComponent } from './menu-account-component';
import { MenuHelpComponent } from './menu-help-component';

const COLLAPSED = 'navMenuCollapsed';
// Not translated: a name.
const SAMPLE_EMPLOYER = 'Jordan Ellis';

/** The side menu of desktop windows: search, notifications, the areas of this person, help and the account. */
@Component({
  selector: 'app-desktop-nav',
  imports: [
    AiLoaderComponent,
    AutomationProgressComponent,
    ImageComponent,
    MenuAccountComponent,
    MenuHelpComponent,
    PrefetchDirective,
    TranslatePipe,
  ],
  templateUrl: './desktop-nav-component.html',
  styleUrl: './desktop-nav-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[class.collapsed]': 'isCollapsed()' },
})
export class DesktopNavComponent {
  private readonly router = inject(Router);
  private readonly menu = inject(MenuService);
  private readonly panel = inject(RightSidePanelService);
  private readonly leaving = inject(Leaving);
  private readonly events = inject(EventsService);
  private readonly viewer = inject(Viewer);
  protected readonly authState = inject(AuthState);
  private readonly client = inject(ClientService);
  private readonly agents = inject(AgentsProvider);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly pages = inject(PageFinder);
  protected readonly unread = inject(NotificationsQueriesService).badge;

  protected readonly logo = accountLogo();
  protected readonly isCollapsed = signal(localStorage.getItem(COLLAPSED) === 'true');
  protected readonly profile = computed(() => {
    const profile = readProfile(this.viewer);
    return isOnEmployerTour(profile, this.address()) ? { ...profile, name: SAMPLE_EMPLOYER } : profile;
  });

  /** The address of the shown page, or of the next page while it is loading: so a press shows at once. */
  private readonly address = computed(() => {
    const navigation = this.router.currentNavigation() ?? this.router.lastSuccessfulNavigation();
    const url = navigation?.finalUrl ?? navigation?.extractedUrl;
    return url ? this.router.serializeUrl(url) : '';
  });
  private readonly account = query(() => (this.authState.signedIn() ? this.client.me : null));
  private readonly agentSettings = query(() => (this.authState.signedIn() ? this.agents.settings : null));

  protected readonly items = computed(() => {
    const activeAgents = this.agentSettings.data()?.filter((agent) => agent.user_settings.enabled);
    return menuItems(this.profile(), this.address()).map((item) => ({
      ...item,
      isCurrent: isCurrentArea(item, this.address()),
      hasActiveAgent: activeAgents?.some((agent) => agent.key === item.agent),
    }));
  });
  protected readonly isGettingStarted = computed(() => {
    const account = this.account.data();
    return !!account && this.onboarding.isOfferedTo(account) && this.pages.offers('getting-started');
  });
  // Not translated: names of keys.
  protected readonly searchKeys = navigator.userAgent.includes('Mac') ? '⌘K' : 'Ctrl K';

  constructor() {
    const subscription = this.events.subscribe('toggle:nav:collapse', () => this.toggleWidth());
    inject(DestroyRef).onDestroy(() => subscription.unsubscribe());

    const ahead = inject(PagesAhead);
    effect(() => ahead.fetch(this.items().map(({ target }) => target)));

    // Reads the smart numbers ahead: the device keeps them, so the messages show them at once.
    const messages = inject(CommunicationService);
    query(() => (this.authState.signedIn() ? messages.proxyNumbers : null));
  }

  protected toggleWidth(): void {
    this.isCollapsed.update((isCollapsed) => !isCollapsed);
    localStorage.setItem(COLLAPSED, String(this.isCollapsed()));
  }

  protected search(): void {
    this.events.publish('global-search:open');
  }

  protected async openNotifications(): Promise<void> {
    await this.panel.navigateTo('notification-center', {}, { only: true });
  }

  protected async open(event: MouseEvent, { target }: MenuItem): Promise<void> {
    // With these keys, the browser opens another tab or window.
    if (event.ctrlKey || event.metaKey || event.shiftKey) return;
    event.preventDefault();
    await this.leaving.leaveAll(() => this.menu.openArea(target), target);
  }
}
