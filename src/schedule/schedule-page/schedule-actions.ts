import { inject, Injectable, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { agentParams } from '~/ai/shared/agents';
import type { BookJobParams } from '~/booking/shared/book-job-params';
import { BookService } from '~/booking/shared/book-service';
import { BookingService } from '~/booking/shared/booking-service';
import { errorMessage } from '~/core/http/api-error';
import type { PageValues } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { Address } from '~/models/address';
import { isRecurring } from '~/models/plan';
import { AddressesService } from '~/properties/shared/addresses-service';
import { onlyProperty, searchProperties } from '~/properties/shared/property-names';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { guardPress } from '~/ui-kit/press-guard';
import type { DaySummaryParams } from '../calendar/day-params';
import { EventOpener } from '../calendar/event-opener';
import type { JobEvent, ScheduleEvent } from '../calendar/schedule-event';
import { calendarViewFilters } from '../calendar/schedule-filters';
import { ScheduleChoices } from './schedule-choices';
import { ScheduleData } from './schedule-data';

export interface AssignablePro {
  name: string;
  team_id: number;
}

export const SCHEDULE_AGENT = agentParams('schedule_agent');

/** What a press on the schedule does. */
@Injectable()
export class ScheduleActions {
  private readonly choices = inject(ScheduleChoices);
  private readonly data = inject(ScheduleData);
  private readonly opener = inject(EventOpener);
  private readonly panel = inject(RightSidePanelService);
  private readonly addresses = inject(AddressesService);
  private readonly client = inject(ClientService);
  private readonly bookService = inject(BookService);
  private readonly bookings = inject(BookingService);
  private readonly viewer = inject(Viewer);
  private readonly windowService = inject(WindowService);
  private readonly util = inject(UtilService);
  private readonly assigning = signal<readonly number[]>([]);

  readonly open = guardPress((event: ScheduleEvent) => {
    void this.opener.open(event, { only: true });
  });

  /** Like `open`, but also makes the row's property the current one. */
  openInRow(event: ScheduleEvent): void {
    this.makeCurrent(event.address.id);
    this.open(event);
  }

  readonly openProperty = guardPress((addressId: number) => {
    this.makeCurrent(addressId);
    this.show('schedule-list', { addressId });
  });

  readonly openDay = guardPress((path: 'summary-of-day' | 'reservations-of-day', day: string) => {
    // Names no properties while a month is still being read.
    const addressIds = this.data.shown() && this.data.rows().map(({ id }) => id);
    const [filters, search] = [this.choices.filters(), this.choices.search()];
    const values: DaySummaryParams = { day, addressIds, filters, search };
    this.show(path, { ...values });
  });

  /** `day` is "yyyy-MM-dd", `time` such as "8:00am". */
  readonly bookAt = guardPress((addressId: number, day: string, time?: string) => {
    const date = `${day.slice(5)}-${day.slice(0, 4)}`;
    // The hosts' booking page reads `date`, the others `providedStartDate`.
    const when = { date, providedStartDate: date, ...(time && { providedStartTime: time }) };
    void this.telling(this.book(addressId, { bookingType: 'add_job', ...when }));
  });

  readonly addJob = guardPress(() => {
    void this.telling(this.windowService.isDesktopRes ? this.addJobFromHeader() : this.addJobFromIcon());
  });

  isBeingAssigned({ booking }: JobEvent): boolean {
    return this.assigning().includes(booking.id);
  }

  async assignPro({ booking }: JobEvent, { name, team_id }: AssignablePro): Promise<void> {
    this.assigning.update((ids) => [...ids, booking.id]);
    try {
      await this.bookings.assignPrivatePro(booking.id, team_id);
      await this.data.calendar.refetch();
      this.util.showSuccess(translate('Successfully assigned {name}!', { name }));
    } catch (error) {
      this.util.showError(errorMessage(error));
    } finally {
      this.assigning.update((ids) => ids.filter((id) => id !== booking.id));
    }
  }

  openAgent(): void {
    this.show('agent', { ...SCHEDULE_AGENT });
  }

  /** Makes a property the current one, by default the first. */
  makeCurrent(addressId: number | null): void {
    const properties = this.data.properties.data() ?? [];
    const property = properties.find(({ id }) => id === addressId) ?? properties[0];
    if (property) this.addresses.setCurrentAddress(property);
  }

  private async addJobFromHeader(): Promise<void> {
    const properties = await this.client.getAddresses();
    const addressId = this.narrowedTo(properties);
    if (properties.length > 1 && !this.viewer.isRental()) return this.show('select-property', { addressId });
    const wanted = addressId ?? this.viewer.propertyId();
    const address = properties.find(({ id }) => id === wanted) ?? properties[0];
    await this.bookService.goToBookJob({ address, bookingType: 'add_job' });
  }

  private async addJobFromIcon(): Promise<void> {
    if (this.viewer.isRental()) return this.addJobFromHeader();
    const properties = await this.client.getMoreDetailAddresses();
    const [property, another] = properties;
    if (!property) return this.bookService.goToBookJob();
    if (another) return this.show('select-property', { addressId: this.narrowedTo(properties) });
    const bookingType = property.plans?.some(isRecurring) ? 'add_one_time_job' : 'add_job';
    await this.book(property.id, { bookingType });
  }

  /**
   * The only property that filters and search leave. A search may find one property by its name, and another by a pro.
   */
  private narrowedTo(properties: Address[]): number | undefined {
    const { addressIds } = calendarViewFilters(this.choices.filters());
    const found = [...searchProperties(properties, this.choices.search()), ...this.data.rows()];
    return onlyProperty(addressIds.length ? addressIds : [...new Set(found.map(({ id }) => id))]);
  }

  private async book(id: number, params: BookJobParams): Promise<void> {
    // Reads the account, whose type decides how a booking begins.
    await this.client.getMe();
    this.makeCurrent(id);
    await this.bookService.goToBookJob({ address: { id }, ...params });
  }

  private show(path: string, values: PageValues): void {
    void this.panel.navigateTo(path, values, { only: true });
  }

  private async telling(work: Promise<void>): Promise<void> {
    await work.catch((error: unknown) => this.util.showError(errorMessage(error)));
  }
}
