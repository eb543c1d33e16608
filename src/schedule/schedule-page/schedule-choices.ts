import { computed, inject, Injectable } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { earliestToday } from '~/core/format/days';
import { PageParams } from '~/core/navigation/page-params';
import { WindowService } from '~/core/window/window-service';
import { pageExample } from '~/onboarding/shared/demo-data/page-example';
import type { PeriodRange } from '../calendar/calendar-dates';
import { NO_FILTERS, type ScheduleFilters } from '../calendar/schedule-filters';
import {
  listPeriod,
  type ListRange,
  periodAfter,
  periodAt,
  periodBefore,
  type ScheduleViewMode,
  THIS_MONTH,
} from './schedule-periods';
import { SchedulePreferences } from './schedule-preferences';
import type { DaySort } from './week/week-layout';

/** The values that the page keeps in its history entry, so that it returns as it was left. */
export interface ScheduleParams {
  /** The period that the person has moved to. By default, the period follows today. */
  period?: PeriodRange & { mode: ScheduleViewMode };
  listRange?: ListRange;
  search?: string;
  /** The sort of the week's rows. */
  sort?: DaySort;
  /** The page of the week's rows, from 0. */
  page?: number;
  /** Whether to read the properties anew. */
  getAddressesFromBackend?: boolean;
}

/** What the person has chosen to see: mode, period, filters, search, sort and page. */
@Injectable()
export class ScheduleChoices {
  private readonly params = inject(PageParams);
  private readonly preferences = inject(SchedulePreferences);
  private readonly windowService = inject(WindowService);
  private readonly client = inject(ClientService);
  private readonly values = computed<ScheduleParams>(() => this.params.all());

  private readonly introduction = pageExample('schedule');
  private readonly account = query(() => (this.introduction() ? this.client.me : null));
  /** The example behind the introduction. People who have booked a job see their own schedule there. */
  readonly example = computed(() =>
    this.account.data()?.customer_account.first_booking === false ? null : this.introduction(),
  );
  /** False until the mode is read from the device, and it is known whether there is a job to show. */
  readonly areKnown = computed(() => this.preferences.mode() !== null && !this.account.pending());
  private readonly properties = query(() => (this.example() ? null : this.client.properties));
  /** The earliest "today" of all properties, since the schedule shows them together. */
  readonly today = computed(() => earliestToday(this.properties.data()));
  /** Always seven days on narrow windows, which offer no choice. */
  readonly mode = computed(
    () => (this.windowService.isDesktopRes && this.preferences.mode()) || 'SEVEN_DAYS',
  );
  readonly listRange = computed(() => this.values().listRange ?? THIS_MONTH);
  readonly filters = computed(() => (this.example() ? NO_FILTERS : this.preferences.filters()));
  readonly search = computed(() => this.values().search ?? '');
  readonly sort = computed(() => this.values().sort);
  readonly page = computed(() => this.values().page ?? 0);
  readonly wantsFreshProperties = computed(() => this.values().getAddressesFromBackend === true);

  readonly period = computed<PeriodRange>(
    () => {
      const mode = this.mode();
      if (mode === 'LIST') return listPeriod(this.listRange(), this.today());
      const { period } = this.values();
      return periodAt(mode, period?.mode === mode ? period.startDate : this.today());
    },
    { equal: (a, b) => a.startDate === b.startDate && a.endDate === b.endDate },
  );

  changeScheduleViewMode(mode: ScheduleViewMode): void {
    if (this.mode() === 'LIST') this.preferences.keepListRange(this.listRange());
    this.preferences.setMode(mode);
    const listRange = mode === 'LIST' ? this.preferences.lastListRange() : undefined;
    this.choose({ period: undefined, sort: undefined, listRange });
  }

  goToNextPeriod(): void {
    this.stepTo(periodAfter(this.mode(), this.period()));
  }

  goToPreviousPeriod(): void {
    this.stepTo(periodBefore(this.mode(), this.period()));
  }

  setListRange(listRange: ListRange): void {
    this.choose({ listRange });
  }

  setSearch(search: string): void {
    this.choose({ search: search || undefined });
  }

  setFilters(filters: ScheduleFilters): void {
    this.preferences.setFilters(filters);
    this.choose({});
  }

  setPage(page: number): void {
    this.choose({ page });
  }

  setSort(sort: DaySort): void {
    this.params.set({ sort });
  }

  private stepTo(period: PeriodRange): void {
    this.choose({ period: { ...period, mode: this.mode() }, sort: undefined });
  }

  /** Goes to the first page unless `values` names one, since other rows are shown. */
  private choose(values: ScheduleParams): void {
    this.params.set({ page: undefined, ...values });
  }
}
