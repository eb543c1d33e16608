import { nameOf } from '~/core/format/name-of';
import type { CustomField } from '~/integrations/shared/custom-field';
import type { BookingDetails } from '~/models/booking-details';
import { isForTwoPros } from '~/models/service-type-details';
import { type QuoteStatus, potentialPro } from '../pro-search/search-state';

type JobProRecord = BookingDetails['booking']['current_job']['homekeepers'][number];

export interface JobProEntry {
  pro: JobProRecord;
  name: string;
  /** What became of this pro's quote, where that is worth a line. */
  quoteStatus: QuoteStatus | null;
  offersMessage: boolean;
  offersNoShow: boolean;
}

export interface JobCustomFieldRow {
  key: string;
  name: string;
  /** Empty without one. */
  value: string;
}

// Not translated: the back end's names of trouble.
const ISSUES = new Map([
  ['HK Reported Client Cancelation', 'clientCancelation' as const],
  ["Can't Access Home", 'cantAccessHome' as const],
  ["Confirmed Can't Access Home", 'confirmedCantAccessHome' as const],
]);

/** The trouble that a pro has reported, of the kinds that the customer can answer. */
export const issueOf = ({ current_issue }: BookingDetails) => ISSUES.get(current_issue ?? '') ?? null;

/** One entry for each pro of the job, and one for a pro who is only proposed. */
export function proEntries(details: BookingDetails): JobProEntry[] {
  const { homekeepers, is_private } = details.booking.current_job;
  const potential = potentialPro(details);
  const proposed = homekeepers.find(({ id }) => id === null);
  const isForTwo = isForTwoPros(details.service_type_details);
  return homekeepers
    .filter((pro) => !potential || pro.id !== null || pro === proposed)
    .map((pro) => {
      const isPotential = potential && (pro.id === null || pro.id === potential.id);
      return {
        pro,
        name: isPotential ? potential.name : nameOf(pro),
        quoteStatus: isPotential && !isForTwo ? potential.status : null,
        offersMessage: pro.id !== null,
        offersNoShow: !is_private && !details.current_issue && pro.id !== null,
      };
    });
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
