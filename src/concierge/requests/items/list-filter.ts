import { DateTime } from 'luxon';
import type { InZone } from '~/core/format/days';
import type { DateRange } from '~/ui-kit/elements/daterange/date-range';
import { rollingPeriod } from '~/ui-kit/elements/daterange/rolling-periods';
import type { Paging } from '~/ui-kit/layout/paginator/paginator-component';
import type { ConciergeItemFilter } from '../../shared/concierge-api-service';
import { listOf } from '../item-words';

export const FIRST_PAGE: Paging = { page: 1, perPage: 5 };

/** The whole list, which a search needs. */
export const ALL_ITEMS: Paging = { page: 1, perPage: 1000 };

export interface ListChoices {
  paging?: Paging;
  period?: DateRange;
  /** The properties whose time zones decide what today is. */
  properties?: readonly InZone[];
}

/** The filter for a list's open items, at all properties. */
export function listFilter(
  type: string | null | undefined,
  { paging, period, properties }: ListChoices = {},
): ConciergeItemFilter {
  const { page, perPage } = paging ?? FIRST_PAGE;
  const { from, until } = rollingPeriod(period ?? {}, properties);
  return {
    ...listOf(type),
    page,
    per_page: perPage,
    is_marked_done: false,
    ...(from && { created_after: DateTime.fromISO(from).toISO() }),
    ...(until && { created_before: DateTime.fromISO(until).endOf('day').toISO() }),
  };
}
