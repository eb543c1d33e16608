import { bookings, type Booking } from '../records/booking.ts';
import { bookingNotes } from '../records/booking-note.ts';
import { issueReportAttachments, linksTo } from '../records/issue-report.ts';
import type { Store, Stored } from '../store.ts';

/**
 * A booking that takes another's place keeps what was set on the job: custom fields, checklist and linked tasks. An
 * automatic one goes on following its stay.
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
