import { Component, computed, inject } from '@angular/core';
import { ClientService } from '~/account/client-service';
import { query } from '~/core/data/query';
import { EventsService } from '~/core/events/events-service';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { ModalService } from '~/core/modal/modal-service';
import { AuthState } from '~/core/session/auth-state';
import { translate } from '~/core/translation/translation-service';
import { WindowService } from '~/core/window/window-service';
import type { Address } from '~/models/address';
import { NotificationBellComponent } from '~/shell/notification-bell/notification-bell-component';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { OverviewMapComponent } from '../overview-map/overview-map-component';
import { Portfolio } from '../portfolio';
import { PropertyFilter } from '../property-filter';
import { PropertyListComponent } from '../property-list/property-list-component';
import { PropertyOverviewPanelComponent } from '../property-overview-panel/property-overview-panel-component';
import { PropertySelection } from '../property-selection';
import { SelectedProperty } from '../selected-property';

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
    ScrollWrapperComponent,
    SmallButtonComponent,
  ],
  templateUrl: './dashboard-page.html',
  styleUrl: './dashboard-page.scss',
  providers: [Portfolio, PropertySelection, SelectedProperty],
})
export class DashboardPage {
  private readonly windowService = inject(WindowService);
  private readonly modals = inject(ModalService);
  private readonly events = inject(EventsService);
  private readonly authState = inject(AuthState);
  private readonly client = inject(ClientService);
  protected readonly portfolio = inject(Portfolio);
  protected readonly selection = inject(PropertySelection);
  protected readonly selected = inject(SelectedProperty);

  private readonly account = query(() => (this.authState.signedIn() ? this.client.me : null));

  protected readonly filter = new PropertyFilter(this.portfolio.standings);
  protected readonly covered = computed(() =>
    this.windowService.isDesktopRes ? { left: 404 } : { top: 64, bottom: 380 },
  );
  protected readonly today = computed(() => formatDateTime(this.portfolio.date(), 'dddd, MMM d'));
  protected readonly greeting = computed(() => {
    const [firstName] = this.account.data()?.current_user.name.split(' ') ?? [];
    return [greetingAt(new Date().getHours()), firstName].filter(Boolean).join(', ');
  });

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
