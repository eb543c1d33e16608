import type {
  BookingPayload,
  JobRequestPayload,
  ProRequestPayload,
  RequestWindow,
  StartTime,
  SubstituteRequestPayload,
} from '../../services/booking-payloads';
import type { BookingType } from '../../services/booking-types';
import type { Frequency } from '../../services/frequencies';
import { type ServiceOption, platformKeyOf } from '../service-option';

/** A `ServiceOption` fits here. Without a price and a billing type, the confirm page shows no total. */
export type DraftService = Pick<ServiceOption, 'key' | 'title'> &
  Partial<
    Pick<ServiceOption, 'duration' | 'price' | 'payNowPrice' | 'billingType' | 'prices' | 'serviceType'>
  >;

/** The work that ends once the new work is booked. At most one id is set. */
export interface Replaced {
  bookingId?: number;
  planId?: number;
  proRequestId?: number;
  /** Whether the job had no pro. If a pro has accepted it meanwhile, the job stays, and nothing is sent. */
  lacksPro?: boolean;
}

interface DraftBase {
  addressId: number;
  service: DraftService;
  /** What the person began to do. By default "add_job". */
  bookingType?: BookingType;
  /** The chosen pro, if there is one. A `NamedPro` will do. */
  pro?: { id: number; name: string; private: boolean };
  /** The note for the new booking. */
  note?: string;
  /** The note of the replaced job, which the person found in the field. */
  formerNote?: string;
  replaces?: Replaced;
  /** The bookings of the same kind that the person keeps on that day. */
  keeps?: number[];
  /** Whether to buy VESK+ first. Only set it if the page says so: see `BookingTerms.added`. */
  addsVeskPlus?: boolean;
}

/** A booking at fixed times. A body with `address_id` makes new work, and one without it moves what `moves` names. */
export interface FixedDraft extends DraftBase {
  kind: 'booking';
  body: BookingPayload;
  moves?: { planId?: number; bookingId?: number };
  /** The former start of a moved job, which the confirm page shows. */
  movedFrom?: string;
}

export interface JobRequestDraft extends DraftBase {
  kind: 'request';
  body: JobRequestPayload;
}

export interface ProRequestDraft extends DraftBase {
  kind: 'pro_request';
  body: ProRequestPayload;
}

export interface SubstituteDraft extends DraftBase {
  kind: 'substitute_request';
  body: SubstituteRequestPayload;
  jobId: number;
}

/** All that `BookingSubmission` needs. Plain data, so it can be a page value, or wait in `Handover`. */
export type BookingDraft = FixedDraft | JobRequestDraft | ProRequestDraft | SubstituteDraft;

export function replacedBy({ replaces }: BookingDraft): Replaced | undefined {
  return replaces && Object.values(replaces).some(Boolean) ? replaces : undefined;
}

/** Codes are for new work that the platform is paid for. Private pros send bills, and moved work keeps its price. */
export function takesCodes(draft: BookingDraft): boolean {
  return 'address_id' in draft.body && !!draft.body.address_id && !draft.pro?.private && !replacedBy(draft);
}

export function frequencyOf({ body }: BookingDraft): Frequency {
  return 'frequency' in body ? body.frequency : 'once';
}

/** The type by the shape of the body: a single job is sent as such, even if the person began with "add_job". */
export function sentTypeOf({ body }: FixedDraft | JobRequestDraft): BookingType {
  if (body.address_id) return 'booking' in body ? 'add_one_time_job' : 'add_job';
  return 'booking' in body ? 'reschedule_job' : 'reschedule_plan';
}

export function windowOf({ body }: JobRequestDraft): RequestWindow {
  return 'booking' in body ? body.booking : body.dates[0];
}

/** The starts of a booking, or the earliest starts of a request. */
export function startsOf(draft: BookingDraft): StartTime[] {
  switch (draft.kind) {
    case 'booking': {
      const { body } = draft;
      if ('dates' in body) return body.dates.map(({ date, time }) => ({ date, start_time: time }));
      return [{ date: body.booking.preferred_start_date, start_time: body.booking.preferred_start_time }];
    }
    case 'request': {
      const window = windowOf(draft);
      return [{ date: window.start_date_no_earlier_than, start_time: window.start_time_no_earlier_than }];
    }
    case 'pro_request':
      return draft.body.request_time_blocks.flatMap(({ date, times }) =>
        times.map(({ start_time }) => ({ date, start_time })),
      );
    case 'substitute_request':
      return draft.body.times;
  }
}

/** What the person has chosen, without pros whom the page has filled in. The same text means the same work. */
export function choiceOf(draft: BookingDraft): string {
  const window = draft.kind === 'request' ? windowOf(draft) : undefined;
  const job = draft.kind === 'substitute_request' ? draft.jobId : undefined;
  const work = [draft.addressId, platformKeyOf(draft.service.key), frequencyOf(draft), draft.pro?.id, job];
  return JSON.stringify([draft.kind, ...work, window ?? startsOf(draft)]);
}

/** The work that this draft replaces or moves. */
export function movedBy(draft: BookingDraft | undefined): Replaced | undefined {
  return draft?.kind === 'booking' && draft.moves ? draft.moves : draft && replacedBy(draft);
}

/** The pros for whom the times of a booking are meant. */
export function proIdsOf({ body }: FixedDraft): number[] {
  return 'dates' in body ? body.dates.flatMap((date) => date.homekeeper_ids) : body.homekeeper_ids;
}
