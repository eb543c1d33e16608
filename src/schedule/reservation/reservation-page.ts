import { Component, computed, inject, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import { CustomValuesCardComponent } from '~/inventory/shared/custom-values-card-component';
import { buildAddressName } from '~/properties/shared/property-names';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { JobEventCardComponent } from '../cards/job-event-card-component';
import { StayEventCardComponent } from '../cards/stay-event-card-component';
import { stayTime } from '../cards/stay-time';
import { CardLineComponent } from '../shared/cards/card-line-component';
import { SourceDataComponent } from '../shared/cards/source-data-component';
import { ComingJobs } from '../shared/coming-jobs';
import { WayToSchedule } from '../shared/way-to-schedule';
import { ReservationConflicts } from './reservation-conflicts';
import { getGuestInfoString, getUniqueStatuses, overlappingStays } from './reservation-facts';

/** A guest's stay, and what auto-schedule does for it. Parameter: `reservationId`. */
@Component({
  selector: 'app-reservation-page',
  imports: [
    AlertComponent,
    CardComponent,
    CardLineComponent,
    CheckboxComponent,
    CustomValuesCardComponent,
    DividerComponent,
    ImageComponent,
    JobEventCardComponent,
    LoadErrorComponent,
    LoaderComponent,
    PageComponent,
    SourceDataComponent,
    StayEventCardComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './reservation-page.html',
  styleUrl: '../cards/cards.scss',
  styles: `
    .fact {
      display: grid;
      grid-template-columns: 36px 1fr;
      align-items: center;
      gap: 12px;

      > vesk-image {
        margin: 0 auto;
        color: var(--vesk-text-muted);
      }
    }

    app-source-data {
      padding-left: 48px;
    }
  `,
})
export class ReservationPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly reservations = inject(GuestReservationsService);
  private readonly comingJobs = inject(ComingJobs);
  private readonly confirmService = inject(ConfirmService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly util = inject(UtilService);
  private readonly inPanel = inject(IN_PANEL);

  private readonly id = computed(() => Number(this.params.get('reservationId')));
  protected readonly detail = query(() => (this.id() ? this.reservations.detail(this.id()) : null));
  private readonly properties = query(() => this.client.properties);

  protected readonly address = computed(() => {
    const id = Number(this.detail.data()?.address_id);
    const property = this.properties.data()?.find((property) => property.id === id);
    return {
      id,
      name: buildAddressName(property),
      address1: property?.address1 ?? '',
      color: null,
      timezone: null,
    };
  });
  protected readonly conflicts = new ReservationConflicts(this.detail.data, this.address);

  protected readonly facts = computed(() => {
    const stay = this.detail.data();
    if (!stay) return undefined;
    const [from, until] = [stay.check_in_date, stay.check_out_date].map((date) =>
      formatDateTime(date, 'MMM d'),
    );
    const moment = (date = '', time: string | null) => stayTime(date, time && formatDateTime(time, 'h:mma'));
    return {
      dates: `${from} - ${until}`,
      checkIn: moment(from, stay.check_in_time),
      checkOut: moment(until, stay.check_out_time),
      // Not translated: the source's name at the back end.
      isManual: [stay.source_type_name, stay.guest_reservation_source_type?.name].includes('Add Manually'),
      source: stay.source_type_name,
      sourceData: stay.source_data,
      guests: getGuestInfoString(stay),
      status: getUniqueStatuses(stay.automatic_booking_statuses ?? [])
        .map((text) => translate(text))
        .join(', '),
      record: { id: stay.id, custom_fields: stay.custom_fields },
    };
  });

  /** The new tick while it is being saved. At all other times the box shows the stored value. */
  protected readonly wanted = signal<boolean | null>(null);
  protected readonly isAutoScheduled = computed(
    () =>
      this.wanted() ??
      this.detail.data()?.automatic_booking_settings[0]?.is_automatic_booking_enabled ??
      false,
  );

  /** The stay whose auto-schedule was switched off here, if it has a job. */
  private readonly switchedOff = signal<number | null>(null);
  protected readonly keepsJobs = computed(() => this.switchedOff() === this.id() && !this.isAutoScheduled());

  constructor() {
    if (!this.id()) void this.wayToSchedule.open();
  }

  protected async updateAutomaticBooking(isOn: boolean): Promise<void> {
    const [id, addressId] = [this.id(), this.address().id];
    this.wanted.set(isOn);
    try {
      const property = (await this.client.getAddresses(true)).find((property) => property.id === addressId);
      if (!property?.address_automatic_booking_setting?.automatic_booking_enabled)
        return await this.askToEnable();
      await this.reservations.toggleAutomaticBookingForReservation(id, isOn);
      this.switchedOff.set(!isOn && (await this.hasComingJob()) ? id : null);
      this.util.showSuccess('Auto-schedule updated successfully');
    } catch (error) {
      this.util.showError(errorMessage(error), 10_000);
    } finally {
      this.wanted.set(null);
    }
  }

  protected goToReservation(reservationId: number): void {
    this.params.set({ reservationId });
  }

  protected goToIntegrations(): Promise<boolean> {
    return this.navCtrl.navigateForward('integrations/all');
  }

  protected async deleteReservation(): Promise<void> {
    const id = this.id();
    const isDeleted = await this.confirmService.confirm({
      title: 'Delete Reservation?',
      body: this.hasComingJob().then((hasJob) =>
        hasJob && !this.isThereTwice()
          ? 'Its booked job is cancelled too.'
          : 'Are you sure you want to delete this reservation?',
      ),
      backText: 'Cancel',
      confirmText: 'Delete',
      isDestructive: true,
      confirmAction: () => this.reservations.delete(id),
    });
    if (!isDeleted) return;
    this.util.showSuccess('Reservation deleted successfully');
    if (this.inPanel()) this.panel.closeRightSidePanel();
    else await this.navCtrl.navigateRoot('more/reservations');
  }

  /**
   * Whether another entry tells of the same guest, perhaps that they stay longer. Then the job is not cancelled if this
   * entry is deleted.
   */
  private isThereTwice(): boolean {
    const stay = this.detail.data();
    return overlappingStays(stay?.automatic_booking_statuses ?? []).some(
      (other) => other.check_in_date === stay?.check_in_date || other.check_out_date === stay?.check_out_date,
    );
  }

  /** Whether a job that auto-schedule has booked for the stay is still to come. Also true if the jobs can't be read. */
  private async hasComingJob(): Promise<boolean> {
    const { address_id, automatic_booking_statuses: statuses = [] } = this.detail.data() ?? {};
    const booked = statuses.filter(({ key }) => key === 'booked');
    if (!booked.length) return false;
    const own = booked.flatMap(({ metadata }) => metadata?.booking_ids ?? []);
    const coming = await this.client
      .getAddresses()
      .then((all) => this.comingJobs.bookingsAt(all.filter(({ id }) => id === address_id)))
      .catch(() => null);
    return coming?.some(({ id }) => !own.length || own.includes(id)) ?? true;
  }

  private askToEnable(): Promise<void> {
    return this.panel.navigateTo('success', {
      icon: 'information-circle-outline',
      header: 'Please Enable Auto-Schedule for This Property',
      body: 'Please enable auto-schedule for this property to turn it on for this reservation.',
      buttonText: 'View Automations',
      buttonRoute: 'automations/summary',
    });
  }
}
