/*
 * Moves one job by changing its existing records, all within a single transaction. `staff` settles
 * the crew and prices first, then the old shares are read, and only after that are pros released
 * and the booking and job rewritten. The crew is assigned last, before payment and the
 * announcement, which both work with the job as it is after the move.
 */
import type { BackEnd } from '../http.ts';
import { assignPro, endProRequests, endRequestsToReplace, ownRate, releasePros } from '../jobs/assignment.ts';
import { dropChecklist } from '../jobs/checklist.ts';
import { endTurnover, openTurnover } from '../jobs/handing-over.ts';
import type { Start } from '../records/booking.ts';
import { chargeAhead, returnExcess } from '../jobs/payment.ts';
import { windowFrom } from '../jobs/times.ts';
import { bookingOf, bookings } from '../records/booking.ts';
import { hasHadPro, jobPros, lostSharesOf, quotedPrice, sharesOf } from '../records/job-pro.ts';
import { changeJob, findJob, type TimedJob } from '../records/job.ts';
import type { Session } from '../session.ts';
import { announce } from '../webhooks/announce.ts';
import { staff, type Cart } from './orders.ts';
import { refuseBegun } from './replacing.ts';

/** Gives a job another time, and perhaps another service or pro. The job keeps its notes, checklist and plan. */
export function moveJob(backEnd: BackEnd, session: Session, job: TimedJob, cart: Cart, wanted: Start): void {
  const { store } = backEnd;
  const account = session.account.id;
  refuseBegun(job);
  store.transaction(() => {
    // `moving` stops the job from blocking itself: a two-hour job at 10:00 could otherwise not
    // move to 11:00 with the same pro.
    const { starts, prices } = staff(session, { ...cart, moving: [job.id], isReschedule: true }, [wanted]);
    const crew = starts.flatMap((start) => start.homekeeper_ids);
    const shares = sharesOf(store, account, job);
    // If nobody is on the job any more, the lost shares count, so that a pro who dropped out and
    // now returns is still recognised in `known`.
    const former = shares.length ? shares : lostSharesOf(store, account, job);
    // Must be read before `changeJob` clears `requested_until`, because it decides which event is
    // announced at the end.
    const isScheduled = !job.requested_until && hasHadPro(store, account, job);
    const known = former.filter((share) => crew.includes(share.homekeeper_id));
    const quoted = quotedPrice(store, account, job, known);
    releasePros(store, account, job, crew);
    const service_type_key = cart.service.key;
    const isSameWork = service_type_key === job.service_type_key;
    let is_private = false;
    for (const { id, homekeeper_id, rate: asked = null } of known) {
      // `undefined` removes the stored rate. `null` keeps the rate the pro asked for, say 9000, if
      // the service is the same, and clears it otherwise. A number replaces it.
      const rate = ownRate(store, account, { ...job, service_type_key, homekeeper_id });
      if (rate === undefined) store.unset(jobPros, account, id, 'rate');
      else store.update(jobPros, account, id, { rate: rate ?? (isSameWork ? asked : null) });
      is_private = rate !== undefined;
    }
    const endRequests = shares.length ? endRequestsToReplace : endProRequests;
    endRequests(backEnd, account, job);

    dropChecklist(store, account, job);
    const booking = bookingOf(store, account, job);
    // Without a list price, the price agreed with the pro stays.
    const agreed = known.length && isSameWork ? quoted : null;
    // `price` must follow `...prices` to override it: a list price of `null` with a quote of 12000
    // stores 12000, but `null` if the service changes.
    store.update(bookings, account, booking.id, {
      ...windowFrom(wanted.date, wanted.time, service_type_key),
      ...prices,
      previous_offer: null,
      price: prices.price ?? agreed,
      service_type_key,
      answers: cart.answers,
      backup_times: cart.backup_times ?? [],
    });
    changeJob(store, account, job.id, {
      service_type_key,
      date: wanted.date,
      start_time: wanted.time,
      requested_until: null,
      is_private,
      job_progress: 'scheduled',
      pros_needed: cart.service.pros ?? 1,
      issue: null,
    });
    for (const homekeeper_id of crew) assignPro(backEnd, account, { job_id: job.id, homekeeper_id });
    // `job` still holds the old date and service, so the steps below need a fresh copy.
    const moved = findJob(store, account, job.id);
    const doubled = openTurnover(store, account, bookingOf(store, account, moved));
    if (doubled) endTurnover(backEnd, account, doubled, moved);
    chargeAhead(backEnd, account, moved, {});
    returnExcess(backEnd, account, moved);
    announce(backEnd, account, isScheduled ? 'booking.rescheduled' : 'booking.scheduled', moved);
  });
}
