import { Component, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { pagedQuery } from '~/core/data/paged-query';
import { query } from '~/core/data/query';
import { isolate } from '~/core/format/isolate';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { WindowService } from '~/core/window/window-service';
import { AddressesService } from '~/properties/shared/addresses-service';
import { NeedsPropertyComponent } from '~/properties/shared/needs-property-component';
import { PropertyFilterComponent } from '~/properties/shared/property-filter-component';
import { onlyProperty } from '~/properties/shared/property-names';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { HeaderSelectComponent } from '~/ui-kit/elements/header-select/header-select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoadMoreComponent } from '~/ui-kit/layout/load-more/load-more-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import type { GuestReservation, ReservationFilters } from '../shared/guest-reservation';
import { GuestReservationsService } from '../shared/guest-reservations-service';

type State = NonNullable<ReservationFilters['state']>;

/** Lists all stays of the account, the latest first. The page's parameters keep the filters. */
@Component({
  selector: 'app-reservations-page',
  imports: [
    AlertComponent,
    HeaderSelectComponent,
    LoadErrorComponent,
    LoadMoreComponent,
    NeedsPropertyComponent,
    PageHeaderComponent,
    PropertyFilterComponent,
    ScrollWrapperComponent,
    SmallButtonComponent,
    TableComponent,
    TextComponent,
    WrapperComponent,
  ],
  templateUrl: './reservations-page.html',
})
export class ReservationsPage {
  private readonly addresses = inject(AddressesService);
  private readonly client = inject(ClientService);
  private readonly guestReservations = inject(GuestReservationsService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly schedule = inject(WayToSchedule);
  private readonly window = inject(WindowService);
  protected readonly params = inject(PageParams);

  /** A phone has room for three columns, so check-in and check-out share one. */
  protected readonly columnTemplate = computed(() =>
    this.window.isDesktopRes ? null : 'minmax(0, 1fr) 134px 78px 30px',
  );
  protected readonly columns = computed(() => {
    const dates = this.window.isDesktopRes ? ['Check In', 'Check Out'] : ['Dates'];
    return ['Property', ...dates, 'Created By', 'last-column'];
  });
  protected readonly states: { viewValue: string; value: State }[] = [
    { viewValue: 'Active', value: 'active' },
    { viewValue: 'Inactive', value: 'inactive' },
  ];

  protected readonly addressIds = computed(() => this.params.get<readonly number[]>('addressIds') ?? []);
  protected readonly state = computed(() => this.params.get<State>('state') ?? 'active');

  private readonly properties = query(() => this.client.properties);
  protected readonly stays = pagedQuery(() =>
    this.guestReservations.reservations({ address_id: this.addressIds()[0], state: this.state() }),
  );

  protected readonly rows = computed(() => {
    const colors = new Map(this.properties.data()?.map(({ id, color }) => [id, color]));
    return this.stays.data()?.map((stay) => {
      const { id, address } = stay;
      const source = stay.guest_reservation_source_type?.name;
      const checkIn = { value: momentOf(stay.check_in_date, stay.check_in_time) };
      const checkOut = { value: momentOf(stay.check_out_date, stay.check_out_time) };
      return {
        id,
        addressId: address?.id,
        Property: {
          value: nameOf(address),
          ...(address && {
            action: () => this.goToSchedule(address.id),
            color: colors.get(address.id),
            addressId: address.id,
          }),
        },
        'Check In': checkIn,
        'Check Out': checkOut,
        Dates: [checkIn, checkOut],
        // Not translated: the back end's word for a stay that was entered by hand.
        'Created By': { value: source === 'Add Manually' ? translate('You') : source },
        'last-column': { value: '' },
      };
    });
  });

  protected goToReservation({ id, addressId }: { id: number; addressId?: number }): void {
    void this.panel.navigateTo('reservation', { reservationId: id, addressId }, { only: true });
  }

  protected goToAddReservation(): void {
    const addressId = onlyProperty(this.addressIds());
    void this.panel.navigateTo('add-reservation', { addressId }, { only: true });
  }

  private goToSchedule(addressId: number): void {
    const property = this.properties.data()?.find(({ id }) => id === addressId);
    if (property) this.addresses.setCurrentAddress(property);
    // Needs no search on a phone, where the schedule shows a single property.
    const search = this.window.isDesktopRes ? property?.address_name || property?.address1 : undefined;
    void this.navCtrl.navigateForward(this.schedule.path(), { search });
  }
}

const nameOf = (property: GuestReservation['address']): string =>
  [isolate(property?.address_name || property?.address || property?.address1 || ''), property?.zip]
    .filter(Boolean)
    .join(', ');

const momentOf = (date: string, time: string | null): string =>
  `${formatDateTime(date, 'MMM d')} ${formatDateTime(time, 'h:mma')}`;
