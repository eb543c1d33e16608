import { nameOf } from '~/core/format/name-of';
import type { BookingDetails } from '~/models/booking-details';
import type { BidTerms, HomekeeperBid } from '~/models/homekeeper-bid';
import { getFilteredWaterfallHistory } from './waterfall-history';

const QUOTE_STATUSES = ['accepted_by_both', 'accepted_by_customer', 'declined_by_homekeeper'] as const;

export type QuoteStatus = (typeof QUOTE_STATUSES)[number];

export interface ProCancellationReason {
  firstName: string;
  reason: string;
}

/** How the search for the job's pro stands. */
export function searchState(details: BookingDetails) {
  const history = details.waterfall_notification_history
    ?.map((group) => group.waterfall_notification_history)
    .find((entries) => entries?.length);
  const needsPro = ['unassigned', 'partially_unassigned'].includes(details.assignment_status);
  // A quote is settled if its pro has declined, or already comes as the first of two.
  const isSettled = ({ status }: { status?: string }) =>
    status === 'declined_by_homekeeper' || (needsPro && status === 'accepted_by_both');
  const quotes = quotesOf(details).filter((quote) => !timesOf(quote).some(isSettled));
  const amounts = quotes
    .flatMap((quote): BidTerms[] => (quote.rates ? timesOf(quote) : [quote]))
    .flatMap(({ amount }) => amount ?? []);
  const hasNoShow = ['no_show', 'homekeeper_no_show'].includes(
    details.booking.current_job.job_progress ?? '',
  );
  const hasSearched = !!details.substitute_search?.status || !!details.job_request_status;
  return {
    needsPro,
    isSearchingForPro:
      details.substitute_search?.status === 'initiated' || details.job_request_status === 'pending',
    /** The pro who never came, as long as no search for another has begun. */
    absentPro: hasNoShow ? lastProOf(details) : hasSearched ? undefined : absentProOf(details),
    entries: getFilteredWaterfallHistory(history, 'local'),
    // Empty if a history names the reasons.
    cancellationReasons: history ? [] : cancellationReasons(details),
    hasQuotes: quotes.length > 0,
    /** In cents. Null if no quote names an amount. */
    smallestQuote: amounts.length ? Math.min(...amounts) : null,
  };
}

/** The pros whose quotes the customer has taken. Those who have declined since come last. */
export const takenQuotes = (details: BookingDetails): { id: number; name: string; status: QuoteStatus }[] =>
  QUOTE_STATUSES.flatMap((status) =>
    quotesOf(details)
      .filter((quote) => timesOf(quote).some((time) => time.status === status))
      .map((quote) => ({ id: quote.id, name: nameOf(quote), status })),
  );

const quotesOf = (details: BookingDetails) => details.quotes?.quotes ?? [];

const timesOf = (quote: HomekeeperBid) => quote.rates?.flatMap(({ times }) => times ?? []) ?? [];

const unassignmentsOf = (details: BookingDetails) =>
  (details.previously_assigned_pros ?? []).flatMap((pro) => pro.unassignment_reasons ?? []);

const lastProOf = (details: BookingDetails): string | undefined =>
  unassignmentsOf(details).at(-1)?.homekeeper?.first_name;

/** The pro who never came to a job for two, which the other pro does alone. */
const absentProOf = (details: BookingDetails): string | undefined =>
  unassignmentsOf(details).findLast((loss) => loss.is_no_show)?.homekeeper.first_name;

const cancellationReasons = (details: BookingDetails): ProCancellationReason[] =>
  unassignmentsOf(details).flatMap(({ homekeeper, cancellation_reason: reason }) =>
    homekeeper?.first_name && reason ? { firstName: homekeeper.first_name, reason } : [],
  );
