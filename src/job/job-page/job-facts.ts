import { nameOf } from '~/core/format/name-of';
import type { CustomField } from '~/integrations/shared/custom-field';
import type { BookingDetails } from '~/models/booking-details';
import { isForTwoPros } from '~/models/service-type-details';
import { type QuoteStatus, takenQuotes } from '../pro-search/search-state';

type JobProRecord = BookingDetails['booking']['current_job']['homekeepers'][number];

export interface JobProEntry {
  pro: JobProRecord;
  name: string;
  /** The state of this pro's quote, if the customer has taken it. */
  quoteStatus: QuoteStatus | null;
  offersMessage: boolean;
  offersNoShow: boolean;
}

export interface JobCustomFieldRow {
  key: string;
  name: string;
  /** Empty without a value. */
  value: string;
}

// Not translated: the back end's names of issues.
const ISSUES = new Map([
  ['HK Reported Client Cancelation', 'clientCancelation' as const],
  ["Can't Access Home", 'cantAccessHome' as const],
  ["Confirmed Can't Access Home", 'confirmedCantAccessHome' as const],
]);

/** The issue that a pro has reported, if the customer can answer it. */
export const issueOf = ({ current_issue }: BookingDetails) => ISSUES.get(current_issue ?? '') ?? null;

/** An entry for each pro of the job, and for proposed pros as long as the job has room for them. */
export function proEntries(details: BookingDetails): JobProEntry[] {
  const { homekeepers, is_private } = details.booking.current_job;
  const quotes = takenQuotes(details);
  const coming = homekeepers.filter(({ id }) => id !== null);
  const places = (isForTwoPros(details.service_type_details) ? 2 : 1) - coming.length;
  const proposed = quotes
    .filter(({ id }) => !coming.some((pro) => pro.id === id))
    .slice(0, Math.max(0, places));
  const withoutId = homekeepers.filter(({ id }) => id === null);
  const entryOf = (pro: JobProRecord, quote?: (typeof quotes)[number]): JobProEntry => ({
    pro,
    name: quote?.name ?? nameOf(pro),
    quoteStatus: quote?.status ?? null,
    offersMessage: pro.id !== null,
    offersNoShow: !is_private && !details.current_issue && pro.id !== null,
  });
  return [
    ...coming.map((pro) =>
      entryOf(
        pro,
        quotes.find(({ id }) => id === pro.id),
      ),
    ),
    ...withoutId
      .slice(0, quotes.length ? proposed.length : undefined)
      .map((pro, place) => entryOf(pro, proposed[place])),
  ];
}

export function customFieldRows(
  { custom_fields }: BookingDetails,
  definitions: readonly CustomField[],
): JobCustomFieldRow[] {
  if (typeof custom_fields !== 'object') return [];
  return Object.entries(custom_fields ?? {}).map(([key, value]) => ({
    key,
    name: definitions.find(({ field_key }) => field_key === key)?.field_name ?? key,
    value: String(value ?? ''),
  }));
}
