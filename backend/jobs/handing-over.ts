import { bids, bidsOf } from '../records/bid.ts';
import { bookings, type Booking } from '../records/booking.ts';
import { bookingNotes } from '../records/booking-note.ts';
import { issueReportAttachments, linksTo } from '../records/issue-report.ts';
import { jobOfBooking } from '../records/job.ts';
import type { Store, Stored } from '../store.ts';

/**
 * A booking that takes another's place keeps what was set on the job: custom fields, checklist and linked tasks, and
 * the quotes of a request. An automatic one goes on following its stay.
 */
export function handOver(
  store: Store,
  account: number,
  { from, to }: { from: number | null | undefined; to: Stored<Booking> },
): void {
  const old = from ? store.get(bookings, account, from) : undefined;
  if (old?.address_id !== to.address_id) return;
  const { custom_fields, checklist_id, reservation_id } = old;
  store.update(bookings, account, to.id, {
    custom_fields,
    reservation_id,
    ...(checklist_id !== undefined && { checklist_id }),
  });
  for (const { id } of linksTo(store, account, 'Booking', old.id))
    store.update(issueReportAttachments, account, id, { attachable_id: to.id });
  handOverQuotes(store, account, old, to);
}

/** Pros who have sent a quote for a request stand by it, as far as their times lie within the new window. */
function handOverQuotes(store: Store, account: number, from: Stored<Booking>, to: Stored<Booking>): void {
  const [former, job] = [from, to].map(({ id }) => jobOfBooking(store, account, id));
  if (!former?.search || !job?.search || from.service_type_key !== to.service_type_key) return;
  const first = `${to.start_date_no_earlier_than}T${to.start_time_no_earlier_than}`;
  const last = `${to.end_date_no_later_than}T${to.end_time_no_later_than}`;
  for (const bid of bidsOf(store, account, former)) {
    const offers = bid.offers.filter(
      ({ date, time }) => first <= `${date}T${time}` && `${date}T${time}` < last,
    );
    if (offers.length) store.update(bids, account, bid.id, { job_id: job.id, offers, chosen: null });
  }
}

/** For work that is moved in a single call: elsewhere the application sends the note anew. */
export function handOverWithNotes(
  store: Store,
  account: number,
  { from, to }: { from: number; to: Stored<Booking> },
): void {
  handOver(store, account, { from, to });
  for (const { id } of store.where(bookingNotes, account, 'booking_id', from))
    store.update(bookingNotes, account, id, { booking_id: to.id });
}
