import { serviceTitle } from '~/core/format/service-title-pipe';
import { titleCase } from '~/core/format/title-case';
import { translate } from '~/core/translation/translation-service';
import type { TableItem } from '~/ui-kit/layout/table/table-cell';
import { sortRows, type TableSort } from '~/ui-kit/layout/table/table-sort';
import { dayLabel, readMinutes } from '../../calendar/calendar-dates';
import { requestedDays } from '../../calendar/parse-events';
import type { JobEvent, RequestEvent } from '../../calendar/schedule-event';
import type { ScheduleProperty } from '../../calendar/schedule-rows';
import { statusText } from '../status-text';

export const LIST_COLUMNS = ['Service', 'Date', 'Time', 'Property', 'Status', 'Pro'] as const;
type Column = (typeof LIST_COLUMNS)[number];

export type ScheduleListRow = Record<Column, TableItem | TableItem[]> & {
  id: string;
  event: JobEvent | RequestEvent;
};

/** Every job and request of the properties, the latest first. */
export function listRows(properties: readonly ScheduleProperty[]): ScheduleListRow[] {
  return properties
    .flatMap((row) => [...row.jobs, ...row.availabilityRequests])
    .sort((a, b) => Number(a.startDate < b.startDate) - Number(a.startDate > b.startDate))
    .map(rowOf);
}

/** Sorts days and times by the calendar, not as text. A row without a day is the latest. */
export function sortListRows(rows: readonly ScheduleListRow[], sort: TableSort): ScheduleListRow[] {
  if (sort.active === 'Date')
    return sortRows(rows, sort, ({ event }) => Date.parse(event.startDate || '9999'));
  if (sort.active !== 'Time') return sortRows(rows, sort);
  return sortRows(rows, sort, ({ event }) =>
    readMinutes(event.kind === 'job' ? event.time : requestedDays(event.object)[0]?.times[0]),
  );
}

function rowOf(event: JobEvent | RequestEvent): ScheduleListRow {
  const none = translate('N/A');
  const shared = {
    id: `${event.kind} ${event.id}`,
    event,
    Date: { value: event.startDate ? dayLabel(event.startDate, 'EEE, MMM d') : none },
    Property: {
      value: titleCase(event.address.name) || none,
      color: event.address.color,
      addressId: event.address.id,
    },
  };
  if (event.kind === 'request') {
    const times = event.parsedRequestTimes.map(({ date, times }) => ({ value: `${date} ${times}` }));
    return {
      ...shared,
      Service: { value: translate('Availability Request') },
      Time: times.length ? times : { value: none },
      Status: { value: statusText(event) || translate('Pending') },
      Pro: { value: '-' },
    };
  }
  const service = event.object.service_name || event.serviceCategory || event.title;
  return {
    ...shared,
    Service: { value: serviceTitle(service || 'Cleaning') },
    Time: { value: event.time || none },
    Status: { value: statusText(event) || translate('Scheduled') },
    Pro: { value: event.homekeeperNames || event.homekeeperName || '-' },
  };
}
