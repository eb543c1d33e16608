import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { timeLabel } from '~/core/format/times';
import { translate } from '~/core/translation/translation-service';
import type { BookingDetails } from '~/models/booking-details';
import type { JobCard } from '~/models/job-card';
import { isPastProgress } from '~/schedule/shared/job-path';
import {
  type BookingDraft,
  type JobRequestDraft,
  frequencyOf,
  startsOf,
  windowOf,
} from '../../shared/sending/booking-draft';
import { movingStarts } from '../../shared/sending/card-checks';
import { FREQUENCY_LABELS, type Frequency } from '../frequencies';
import { type PriceTerms, type PricedChoice, frequencyLabel } from '../prices/price-rules';
import type { PropertyClock } from '../times/booking-days';

// What the confirm pages say about a draft. All texts are translated.

/** Undefined if the draft's service has no price. */
export function pricedChoiceOf(draft: BookingDraft): PricedChoice | undefined {
  const { price, billingType } = draft.service;
  if (price === undefined || !billingType) return undefined;
  return {
    service: { ...draft.service, price, billingType },
    frequency: frequencyOf(draft),
    isPrivate: draft.pro?.private ?? false,
  };
}

/** Whether a pro of the marketplace could take the work today, which costs more. */
export function hasTimesToday(draft: BookingDraft, today: string): boolean {
  if (draft.pro?.private || draft.kind === 'substitute_request') return false;
  return startsOf(draft).some(({ date }) => date === today);
}

export function serviceText({ service }: BookingDraft): string {
  return serviceTitle(service.title);
}

export function frequencyText(draft: BookingDraft, terms: PriceTerms | undefined): string {
  const [choice, frequency] = [pricedChoiceOf(draft), frequencyOf(draft)];
  return translate(
    choice && terms ? frequencyLabel({ ...choice, frequency }, terms) : FREQUENCY_LABELS[frequency],
  );
}

/** The times of a booking. For a request for a substitute, only the first three. */
export function startTexts(draft: BookingDraft): string[] {
  return startsOf(draft)
    .slice(0, 3)
    .map(({ date, start_time }) => {
      if (draft.kind === 'substitute_request') return momentText(date, start_time);
      const when = `${formatDateTime(date, 'ddd MMM d')} ${timeLabel(start_time)}`;
      return frequencyOf(draft) === 'once' ? when : translate('Starts {when}', { when });
    });
}

/** The old time, without which a moved job would look like a second one. */
export function movedText(start: string): string {
  return translate('Instead of {when}', { when: momentText(start, start) });
}

export function windowTexts(draft: JobRequestDraft): { earliest: string; latest: string } {
  const window = windowOf(draft);
  return {
    earliest: momentText(window.start_date_no_earlier_than, window.start_time_no_earlier_than),
    latest: momentText(window.end_date_no_later_than, window.end_time_no_later_than),
  };
}

/** The message after the draft was sent. `frequency` is the label that the page has shown. */
export function resultOf(draft: BookingDraft, frequency: string): { header: string; body: string } {
  switch (draft.kind) {
    case 'booking':
      return {
        header: translate('{service} Booked', { service: serviceText(draft) }),
        body: `${frequency}\n${startTexts(draft)[0]}`,
      };
    case 'request':
      return {
        header: translate('Job Requested'),
        body: translate('We will notify you when a Pro responds.'),
      };
    case 'pro_request':
      return {
        header: translate('{name} Requested', { name: draft.pro?.name ?? translate('Pro') }),
        body: translate('We will notify you right away when a pro responds.'),
      };
    case 'substitute_request':
      return {
        header: translate('Substitute Requested'),
        body: translate('We will notify you when they respond.'),
      };
  }
}

/** The pro or the search agent that is asked for a new time, and may say no. The agent asks several pros. */
interface Asked {
  name: string;
  isOne: boolean;
}

/** Says when the job that is moved ends. Empty if no pro would come to it, or if it is over. */
export function lossOf(details: BookingDetails | undefined, { name, isOne }: Asked): string {
  const job = details?.booking.current_job;
  if (!job || isPastProgress(job.job_progress)) return '';
  // A job request ends as soon as one pro is asked, but not between guests. There the request stays until that pro says
  // yes, and so does a job that has lost its pro.
  const isRequest = details.job_request_status === 'pending';
  const isSought = isRequest || details.substitute_search.status === 'initiated';
  if (!(isOne && isSought) && !job.homekeepers.some(({ id }) => id)) return '';
  const values = { date: formatDateTime(job.start_datetime_local, 'MMM d'), name };
  return isOne && (!isRequest || details.booking.is_between_guests)
    ? translate('The job on {date} stays until {name} says yes.', values)
    : translate('This cancels the job on {date} and asks {name} for a new time.', values);
}

/** Says when the plan that is moved ends. */
export function planLossOf({ name, isOne }: Asked): string {
  return isOne
    ? translate('The plan stays until {name} says yes.', { name })
    : translate('This cancels the plan and asks {name} for new times.', { name });
}

interface NewPlan {
  frequency: Frequency;
  starts: readonly { date: string }[];
  clock: PropertyClock;
}

/** Says which jobs of a moved plan end without new jobs in their place. `cards` are those of the property. */
export function jobLossOf(
  planId: number,
  cards: readonly JobCard[],
  { frequency, starts, clock }: NewPlan,
): string {
  if (frequency === 'once') return translate('This cancels all coming jobs of the plan.');
  const [first = ''] = starts.map(({ date }) => date).sort();
  const n = movingStarts({ planId }, cards, clock).filter(({ date }) => date < first).length;
  if (!n) return '';
  return n === 1
    ? translate('1 job of the current plan before then is cancelled.')
    : translate('{n} jobs of the current plan before then are cancelled.', { n });
}

function momentText(date: string, time: string): string {
  return `${formatDateTime(date, 'ddd MMM d')} ${formatDateTime(time, 'h:mma')}`;
}
