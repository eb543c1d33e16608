/*
 * Builds the one object behind the job page, from a booking and the job that belongs to it. The
 * job is found and timed first, then its current shares, the number of pros it lacks, its quotes
 * and its search history are read once, and several fields of the result draw on them. Pros who
 * have left are added separately through `previousPros`. If the property's address can't be found,
 * the whole call fails with a 404 instead of returning a partial page.
 */
import type { BookingDetails, PreviousPro } from '../../../src/models/booking-details.ts';
import { showCustomValues } from '../../custom-values.ts';
import { fail } from '../../http.ts';
import { placeOf } from '../../records/address.ts';
import { bookingNotes } from '../../records/booking-note.ts';
import { successorOf, windowOf, type Booking } from '../../records/booking.ts';
import { lostSharesOf, prosLacking, quotedPrice, sharesOf } from '../../records/job-pro.ts';
import { jobOfBooking, startOf, timeJob, type JobIssue, type TimedJob } from '../../records/job.ts';
import type { Session } from '../../session.ts';
import type { Stored } from '../../store.ts';
import { cancellationFee } from '../cancelling.ts';
import { checklistOf, usableLists } from '../checklist.ts';
import { quotesOf, requestStatus, showPros, showQuote, showService, showTimelines } from './parts.ts';
import { showSearchHistory } from './search-history.ts';

/**
 * Partial, so an issue may have no text here. `customer_reported_hk_no_showed`, which `losePro`
 * sets, has none, so `current_issue` becomes null, just as for a job without an issue.
 */
const issueTexts: Partial<Record<JobIssue, string>> = {
  hk_reported_client_cancellation: 'HK Reported Client Cancelation',
  hk_initiated_no_access: "Can't Access Home",
  hk_confirmed_no_access: "Confirmed Can't Access Home",
};

/** All that the job page shows. */
export function showBookingDetails(session: Session, booking: Stored<Booking>): BookingDetails {
  const { store, account } = session;
  const job = timeJob(store, account.id, jobOfBooking(store, account.id, booking.id));
  const shares = sharesOf(store, account.id, job);
  const pros = showPros(session, shares);
  // A count, not a flag. With one pro shown and one lacking, the status is `partially_unassigned`.
  // The price with one pro passes this count less one, held at 0 so that a fully staffed job
  // doesn't ask for -1.
  const lacking = prosLacking(store, account.id, job);
  // Pros proposed from these quotes join `homekeepers` but not `pros`, so a job can list a name
  // there and still be `unassigned`.
  const quotes = quotesOf(session, job);
  // If the job lacks a pro, also shows pros with an accepted quote that isn't booked, without an id.
  const proposed = quotes
    .filter(({ chosen }) => chosen && chosen.status !== 'accepted_by_both' && lacking)
    .map(({ pro: { name, first_name, last_name } }) => ({ id: null, name, first_name, last_name }));
  const history = showSearchHistory(session, job);
  // The search status folds several values into three: null without a search or while
  // `requested_until` is set, `failed` as it is, and the rest, such as `asked_for` or
  // `after_call_out`, as `initiated`.
  return {
    booking: {
      id: booking.id,
      address_id: booking.address_id,
      plan_id: booking.plan_id,
      successor_id: successorOf(store, account.id, booking)?.id ?? null,
      is_between_guests: booking.free_time !== null,
      price: quotedPrice(store, account.id, job),
      price_with_one_pro: quotedPrice(store, account.id, job, shares.slice(0, 1), Math.max(0, lacking - 1)),
      cancellation_fee: cancellationFee(store, account.id, job),
      task_list: checklistOf(job, booking, usableLists(store, account.id)),
      ...windowOf(booking),
      current_job: {
        id: job.id,
        address_id: job.address_id,
        is_private: job.is_private,
        job_progress: job.job_progress,
        start_time: job.start_time,
        start_datetime_local: startOf(job),
        homekeepers: [...pros, ...proposed],
      },
    },
    address:
      placeOf(store, account.id, booking.address_id) ?? fail(404, 'This record does not exist any more.'),
    service_type_details: showService(session, booking.service_type_key),
    booking_notes: store.where(bookingNotes, account.id, 'booking_id', booking.id),
    custom_fields: showCustomValues(session, 'Booking', booking),
    activity_timelines: showTimelines(session, job),
    assignment_status: !pros.length ? 'unassigned' : lacking ? 'partially_unassigned' : 'assigned',
    job_request_status: requestStatus(job),
    current_issue: (job.issue && issueTexts[job.issue]) ?? null,
    substitute_search: {
      status: job.requested_until || !job.search ? null : job.search === 'failed' ? 'failed' : 'initiated',
      backup_times: booking.backup_times.map((time) => ({ ...time, selected: true })),
    },
    waterfall_notification_history: history.length ? [{ waterfall_notification_history: history }] : [],
    previously_assigned_pros: previousPros(session, job),
    quotes: { quotes: quotes.map(showQuote) },
  };
}

/**
 * Shares go to `showPros` one at a time, so that each shown pro stays paired with the reason and
 * cause of that very share. A share for which it returns nothing adds no entry.
 */
const previousPros = (session: Session, job: TimedJob): PreviousPro[] =>
  lostSharesOf(session.store, session.account.id, job).flatMap((share) =>
    showPros(session, [share]).map(({ id, first_name }): PreviousPro => ({
      id,
      unassignment_reasons: [
        {
          homekeeper: { id, first_name },
          cancellation_reason: share.left?.reason,
          is_no_show: share.left?.cause === 'no_show',
        },
      ],
    })),
  );
