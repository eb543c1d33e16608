import { computed, inject, Injectable, linkedSignal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { type Query, query } from '~/core/data/query';
import type { QuerySource } from '~/core/data/query-client';
import { together } from '~/core/data/together';
import type { CalendarViewDay } from '~/models/calendar-view-day';
import { addDays } from '~/core/format/days';
import { ProsService } from '~/pros/shared/pros-service';
import type { PeriodRange } from '../calendar/calendar-dates';
import { Clock } from '../calendar/clock';
import { calendarViewFilters, updateTableFilter, updateTableSearch } from '../calendar/schedule-filters';
import {
  keepOrder,
  parseScheduleData,
  type ScheduleProperty,
  sortProperties,
} from '../calendar/schedule-rows';
import { type CalendarPeriod, ScheduleService } from '../shared/schedule-service';
import { ScheduleChoices } from './schedule-choices';
import type { ScheduleViewMode } from './schedule-periods';

/** The views whose rows name a property's next job. */
const WITH_NEXT_JOB = new Set<ScheduleViewMode>(['DAY', 'SEVEN_DAYS', 'WEEK_MON_SUN']);
const COMING_DAYS = 13;

/** Days, with the choices for which they were read. */
interface Calendar {
  mode: ScheduleViewMode;
  period: PeriodRange;
  example: object | null;
  /** Identifies period and filters. Stays the same when the days are read again. */
  name: string;
  days: CalendarViewDay[];
}

/** The rows of the schedule for the person's choices. */
@Injectable()
export class ScheduleData {
  private readonly choices = inject(ScheduleChoices);
  private readonly schedule = inject(ScheduleService);
  private readonly client = inject(ClientService);
  private readonly prosService = inject(ProsService);
  private readonly clock = inject(Clock);

  readonly properties = query(() => {
    if (!this.choices.areKnown()) return null;
    const { properties } = this.client;
    const own = this.choices.wantsFreshProperties() ? { ...properties, age: 0 } : properties;
    return this.choices.example()?.properties() ?? own;
  });
  /** If the pros cannot be read, the schedule goes on without them. */
  readonly pros = query(() => (this.choices.example() ? null : this.prosService.all));
  readonly calendar = query(() => (this.choices.areKnown() ? this.source() : null));

  /** Also reports a failure while older rows are shown: they may be out of date. */
  readonly reads: Query<unknown> = together(this.properties, {
    ...this.calendar,
    data: computed(() => (this.calendar.error() ? undefined : this.calendar.data())),
  });

  /**
   * The days that are drawn, until newer days of their period have come. After a step to another period, they stay only
   * while its days are being read, so that no empty page flashes. A month shows placeholders instead.
   */
  readonly shown = linkedSignal<
    { calendar?: Calendar; fits: (old: Calendar) => boolean },
    Calendar | undefined
  >({
    source: () => {
      const [mode, period, example] = [this.choices.mode(), this.choices.period(), this.choices.example()];
      const isWaiting = !this.calendar.error() && mode !== 'MONTHLY';
      return {
        calendar: this.calendar.data(),
        fits: (old) =>
          old.mode === mode && old.example === example && (isWaiting || isSame(old.period, period)),
      };
    },
    computation: ({ calendar, fits }, previous) =>
      calendar ?? (previous?.value && fits(previous.value) ? previous.value : undefined),
  });

  readonly showsOtherPeriod = computed(() => {
    const shown = this.shown();
    return shown !== undefined && !isSame(shown.period, this.choices.period());
  });

  private readonly ordered = linkedSignal<{ name?: string; rows: ScheduleProperty[] }, ScheduleProperty[]>({
    source: () => {
      const shown = this.shown();
      const properties = this.properties.data();
      if (!shown || !properties) return { rows: [] };
      return {
        name: shown.name,
        rows: parseScheduleData(shown.days, properties, shown.period, this.clock.now()),
      };
    },
    computation: ({ name, rows }, previous) =>
      previous && previous.source.name === name ? keepOrder(rows, previous.value) : sortProperties(rows),
  });

  /** The next two weeks, if a later period is shown: a property's next job may lie before this period. */
  private readonly coming = query(() => {
    const start = this.choices.today();
    const isLater = !this.choices.example() && this.choices.period().startDate > start;
    if (!this.choices.areKnown() || !isLater || !WITH_NEXT_JOB.has(this.choices.mode())) return null;
    const end = addDays(start, COMING_DAYS);
    return this.schedule.calendar({
      start,
      end,
      scope: 'jobs',
      ...calendarViewFilters(this.choices.filters()),
    });
  });
  private readonly withNextJobs = computed(() => {
    const [today, shown] = [this.choices.today(), this.shown()];
    if (!shown || shown.example || !WITH_NEXT_JOB.has(shown.mode) || shown.period.startDate <= today)
      return this.ordered();
    const period = { startDate: today, endDate: addDays(today, COMING_DAYS) };
    const coming = parseScheduleData(
      this.coming.data() ?? [],
      this.properties.data() ?? [],
      period,
      this.clock.now(),
    );
    const next = new Map(coming.map(({ id, nextJobDate }) => [id, nextJobDate]));
    const follows = this.coming.data() && shown.period.startDate <= addDays(period.endDate, 1);
    return this.ordered().map((row) => ({
      ...row,
      nextJobDate: next.get(row.id) ?? (follows ? row.nextJobDate : null),
    }));
  });

  readonly rows = computed(() =>
    updateTableSearch(updateTableFilter(this.withNextJobs(), this.choices.filters()), this.choices.search()),
  );
  /** Changes when other rows are shown, but not when the same rows are read again. */
  readonly selection = computed(() =>
    JSON.stringify([this.shown()?.name, this.choices.filters(), this.choices.search()]),
  );

  private source(): QuerySource<Calendar> {
    const [mode, period, example] = [this.choices.mode(), this.choices.period(), this.choices.example()];
    const whole = {
      start: period.startDate,
      end: period.endDate,
      ...calendarViewFilters(this.choices.filters()),
    };
    const parts = example
      ? [example.calendar(whole)]
      : partsOf(mode, whole).map((part) => this.schedule.calendar(part));
    const name = JSON.stringify([mode, ...parts.map(({ key }) => key)]);
    return {
      key: [example ? 'demo' : 'schedule', 'calendar', name],
      fetch: async () => {
        const days = await Promise.all(parts.map((part) => part.fetch()));
        return { mode, period, example, name, days: days.flat() };
      },
    };
  }
}

/** Splits a period: a large account's month is too much for one request, and the list shows no stays. */
function partsOf(mode: ScheduleViewMode, whole: CalendarPeriod): CalendarPeriod[] {
  const requests: CalendarPeriod = { ...whole, scope: 'availability_requests' };
  if (mode === 'LIST') return [{ ...whole, scope: 'jobs' }, requests];
  if (mode !== 'MONTHLY') return [whole];
  const month = whole.end.slice(0, 8);
  return [
    { ...whole, scope: 'jobs', end: `${month}15` },
    { ...whole, scope: 'jobs', start: `${month}16` },
    { ...whole, scope: 'reservations' },
    requests,
  ];
}

function isSame(one: PeriodRange, other: PeriodRange): boolean {
  return one.startDate === other.startDate && one.endDate === other.endDate;
}
