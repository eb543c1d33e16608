import {
  afterNextRender,
  Component,
  computed,
  effect,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ClientService } from '~/account/shared/client-service';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { SaveProgressComponent } from '~/auth/shared/save-progress-component';
import { query } from '~/core/data/query';
import { EventsService } from '~/core/events/events-service';
import { ModalService } from '~/core/modal/modal-service';
import { isModalOpen } from '~/core/modal/open-modals';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageFinder } from '~/core/navigation/page-finder';
import { UrlStateService } from '~/core/navigation/url-state-service';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { whenIdle } from '~/core/window/when-idle';
import { WindowService } from '~/core/window/window-service';
import type { Address } from '~/models/address';
import { OnboardingDummyDataService } from '~/onboarding/shared/demo-data/onboarding-dummy-data-service';
import { NoPropertiesComponent } from '~/properties/shared/no-properties-component';
import { propertyTitle } from '~/properties/shared/property-names';
import { NotificationBellComponent } from '~/shell/notification-bell/notification-bell-component';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { DemoDashboardComponent } from '../demo-dashboard/demo-dashboard-component';
import { LocationDataService } from '../location-data-service';
import type { LocationKind } from '../location/location-kind';
import { OverviewMapComponent } from '../overview-map/overview-map-component';
import { OverviewRecords } from '../overview-records';
import { Portfolio } from '../portfolio';
import { PropertyListComponent } from '../property-list/property-list-component';
import { PropertyOverviewPanelComponent } from '../property-overview-panel/property-overview-panel-component';
import { PropertySelection } from '../property-selection';
import { WelcomeComponent } from '../welcome/welcome-component';

/** The first screen: all properties on one map, and one of them in detail. */
@Component({
  selector: 'app-dashboard-page',
  imports: [
    BottomNavComponent,
    DemoDashboardComponent,
    ImageComponent,
    LoadErrorComponent,
    NoPropertiesComponent,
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
  private readonly authModal = inject(AuthModalService);
  private readonly demo = inject(OnboardingDummyDataService);
  private readonly urlState = inject(UrlStateService);
  private readonly client = inject(ClientService);
  private readonly navCtrl = inject(CustomNavController);
  protected readonly pages = inject(PageFinder);
  private readonly injector = inject(Injector);
  private readonly location = inject(LocationDataService);
  protected readonly records = inject(OverviewRecords);
  protected readonly portfolio = inject(Portfolio);
  protected readonly selection = inject(PropertySelection);

  private readonly list = viewChild.required(PropertyListComponent);

  /** The place of the selected property, for the weather. */
  protected readonly place = query(() => {
    const { zip } = this.selection.property() ?? {};
    return zip ? this.location.locationData(zip) : null;
  });

  /** True only for group managers: others without a property see an example. */
  protected readonly hasNone = computed(() => this.portfolio.read.data()?.length === 0);
  protected readonly isMapDue = signal(false);
  /** The open kind of location facts. It stays open from one property to the next. */
  protected readonly locationKind = signal<LocationKind | null>(null);
  protected readonly heading = this.demo.propertyInfoDefaults;
  protected readonly showsDemo = computed(
    () => !this.authState.signedIn() && !this.windowService.isDesktopRes,
  );
  protected readonly backLabel = computed(() => {
    if (this.records.isExample()) return 'Back';
    if (this.portfolio.properties().length === 1) return null;
    return this.demo.kind() === 'company' ? 'All Locations' : 'All Properties';
  });
  /** On phones, the sheet begins at 46 % of the window, and the map ends above the 64 px of the tab bar. */
  protected readonly covered = computed(() =>
    this.windowService.isDesktopRes
      ? { left: 404 }
      : { top: 64, bottom: Math.round(window.innerHeight * 0.54) - 64 },
  );
  protected readonly nameOf = propertyTitle;

  constructor() {
    // Reads the account, whose type decides what the page shows.
    query(() => (this.authState.signedIn() ? this.client.me : null));
    this.startMapLast();
    const { beta, openSignIn } = inject(ActivatedRoute).snapshot.data;
    if (beta) inject(Viewer).enableBeta();
    // Changes the address after the sign-in: a reload or a bookmark must not ask for it again.
    if (openSignIn)
      effect(() => this.authState.isAnonymous() || this.urlState.updateQueryParams({}, '/overview'));
  }

  protected showAll(left: number): void {
    this.selection.showAll();
    afterNextRender(() => this.list().focusLine(left), { injector: this.injector });
  }

  protected search(): void {
    this.events.publish('global-search:open');
  }

  /** Phones add properties on a page, which also imports files. */
  protected async addToList(): Promise<void> {
    if (this.windowService.isDesktopRes) await this.add();
    else await this.navCtrl.navigateForward('add-property');
  }

  protected async add(): Promise<void> {
    const property = await this.modals.open<Address>(
      import('../add-property/add-property-modal').then((file) => file.AddPropertyModal),
      { label: 'Add a Property', width: '420px', narrow: 'sheet' },
    );
    if (property) this.selection.select(property.id);
  }

  /** The map takes as long as all the rest, so it waits for the list, the end of any dialog and an idle moment. */
  private startMapLast(): void {
    effect((onCleanup) => {
      const isListed = this.portfolio.places().length > 0 || !this.portfolio.read.pending();
      if (this.isMapDue() || !isListed || this.authModal.isOpen() || isModalOpen()) return;
      onCleanup(whenIdle(() => this.isMapDue.set(true)));
    });
  }
}
