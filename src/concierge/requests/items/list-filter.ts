import { DateTime } from 'luxon';
import type { DateRange } from '~/ui-kit/elements/daterange/date-range';
import { rollingPeriod } from '~/ui-kit/elements/daterange/rolling-periods';
import type { Paging } from '~/ui-kit/layout/paginator/paginator-component';
import type { ConciergeItemFilter } from '../../shared/concierge-api-service';
import { listOf } from '../item-words';

export const FIRST_PAGE: Paging = { page: 1, perPage: 5 };

export interface ListChoices {
  paging?: Paging;
  period?: DateRange;
  propertyId?: number | null;
}

/** The open items of a list. It opens as the hub shows it; once paged or given a period it keeps to the property. */
export function listFilter(
  type: string | null | undefined,
  { paging, period, propertyId }: ListChoices = {},
): ConciergeItemFilter {
  const { page, perPage } = paging ?? FIRST_PAGE;
  const { from, until } = rollingPeriod(period ?? {});
  return {
    ...listOf(type),
    ...((paging || period) && propertyId && { address_id: propertyId }),
    page,
    per_page: perPage,
    is_marked_done: false,
    ...(from && { created_after: DateTime.fromISO(from).toISO() }),
    ...(until && { created_before: DateTime.fromISO(until).endOf('day').toISO() }),
  };
}
