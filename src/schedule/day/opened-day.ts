import { computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { Clock } from '../calendar/clock';
import type { DaySummaryParams } from '../calendar/day-params';
import type { ReservationEvent } from '../calendar/schedule-event';
import { calendarViewFilters, NO_FILTERS } from '../calendar/schedule-filters';
import { keepOrder, parseScheduleData, sortProperties } from '../calendar/schedule-rows';
import { ScheduleService } from '../shared/schedule-service';
import { parsePropertiesWithEvents } from './day-events';

/** The day for which the page was opened, with its events. Create it where `inject()` works. */
export class OpenedDay {
  private readonly client = inject(ClientService);
  private readonly schedule = inject(ScheduleService);
  private readonly clock = inject(Clock);
  private readonly values: DaySummaryParams = inject(PageParams).all();
  private readonly filters = this.values.filters ?? NO_FILTERS;

  readonly date = this.values.day ?? this.clock.today();

  private readonly properties = query(() => this.client.properties);
  private readonly calendar = query(() =>
    this.schedule.calendar({ start: this.date, end: this.date, ...calendarViewFilters(this.filters) }),
  );
  readonly reads = together(this.properties, this.calendar);

  /** Undefined until properties and events are read. */
  readonly propertiesWithEvents = computed(() => {
    const [days, all] = [this.calendar.data(), this.properties.data()];
    if (!days || !all) return undefined;
    const { addressIds, search = '' } = this.values;
    const properties = addressIds ? all.filter(({ id }) => addressIds.includes(id)) : all;
    const rows = parseScheduleData(
      days,
      properties,
      { startDate: this.date, endDate: this.date },
      this.clock.now(),
    );
    const inOrder = addressIds
      ? keepOrder(
          rows,
          addressIds.map((id) => ({ id })),
        )
      : sortProperties(rows);
    return parsePropertiesWithEvents(this.date, inOrder, this.filters, search);
  });

  headingOf({ period }: ReservationEvent): string {
    return translate(period.startDate === this.date ? 'Check In' : 'Check Out');
  }
}
