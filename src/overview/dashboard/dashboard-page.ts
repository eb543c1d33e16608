import { afterNextRender, Component, computed, inject, Injector, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ClientService } from '~/account/client-service';
import { Viewer } from '~/core/session/viewer';
import { buildAddressName } from '~/properties/property-names';
import { query } from '~/core/data/query';
import { EventsService } from '~/core/events/events-service';
import { longDayText } from '~/core/format/days';
import { ModalService } from '~/core/modal/modal-service';
import { AuthState } from '~/core/session/auth-state';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { WindowService } from '~/core/window/window-service';
import type { Address } from '~/models/address';
import { NotificationBellComponent } from '~/shell/notification-bell/notification-bell-component';
import { SaveProgressComponent } from '~/shell/save-progress/save-progress-component';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { LocationDataService } from '../location-data-service';
import { OverviewMapComponent } from '../overview-map/overview-map-component';
import { OverviewRecords } from '../overview-records';
import { Portfolio } from '../portfolio';
import { PropertyFilter } from '../property-filter';
import { PropertyListComponent } from '../property-list/property-list-component';
import { PropertyOverviewPanelComponent } from '../property-overview-panel/property-overview-panel-component';
import { PropertySelection } from '../property-selection';
import { WelcomeComponent } from '../welcome/welcome-component';

/** The first screen: where things stand at all properties on one map, and one of them in detail. */
@Component({
  selector: 'app-dashboard-page',
  imports: [
    BottomNavComponent,
    ImageComponent,
    LoadErrorComponent,
    NotificationBellComponent,
    OverviewMapComponent,
    PropertyListComponent,
    PropertyOverviewPanelComponent,
    SaveProgressComponent,
    SmallButtonComponent,
    TranslatePipe,
    WelcomeComponent,
  ],
  templateUrl: './dashboard-page.html',
  styleUrl: './dashboard-page.scss',
  providers: [OverviewRecords, Portfolio, PropertySelection],
})
export class DashboardPage {
  private readonly windowService = inject(WindowService);
  private readonly modals = inject(ModalService);
  private readonly events = inject(EventsService);
  private readonly authState = inject(AuthState);
  private readonly client = inject(ClientService);
  private readonly injector = inject(Injector);
  private readonly location = inject(LocationDataService);
  protected readonly records = inject(OverviewRecords);
  protected readonly portfolio = inject(Portfolio);
  protected readonly selection = inject(PropertySelection);

  private readonly list = viewChild.required(PropertyListComponent);

  /** For the weather on the map. */
  protected readonly place = query(() => {
    const { zip } = this.selection.property() ?? {};
    return zip ? this.location.locationData(zip) : null;
  });
  private readonly account = query(() => (this.authState.signedIn() ? this.client.me : null));

  protected readonly isVisitor = this.authState.isAnonymous;

  protected readonly filter = new PropertyFilter(this.portfolio.standings);
  /** On phones the sheet begins at 46 % of the window, and the tab bar ends the map 64 px earlier. */
  protected readonly covered = computed(() =>
    this.windowService.isDesktopRes
      ? { left: 404 }
      : { top: 64, bottom: Math.round(window.innerHeight * 0.54) - 64 },
  );
  protected readonly nameOf = buildAddressName;
  protected readonly today = computed(() => longDayText(this.portfolio.date()));
  protected readonly greeting = computed(() => {
    const [firstName] =
      (!this.authState.isGuest() && this.account.data()?.current_user.name.split(' ')) || [];
    return [greetingAt(new Date().getHours()), firstName].filter(Boolean).join(', ');
  });

  constructor() {
    if (inject(ActivatedRoute).snapshot.data['beta']) {
      inject(Viewer).enableBeta();
    }
  }

  protected showAll(left: number): void {
    this.selection.showAll();
    afterNextRender(() => this.list().focusLine(left), { injector: this.injector });
  }

  protected search(): void {
    this.events.publish('global-search:open');
  }

  protected async add(): Promise<void> {
    const property = await this.modals.open<Address>(
      import('../add-property/add-property-modal').then((file) => file.AddPropertyModal),
      { label: 'Add a Property', width: '420px', narrow: 'sheet' },
    );
    if (property) this.selection.select(property.id);
  }
}

function greetingAt(hour: number): string {
  if (hour < 12) return translate('Good morning');
  return translate(hour < 18 ? 'Good afternoon' : 'Good evening');
}
