/*
 * Answers a suggestion from the inbox by carrying it out or by hiding it. Both ways go through
 * `settle`, which refuses a suggestion that has been answered and stores the new status.
 * Performing then sends the suggested text, cancels the job or moves it with its pros. That all
 * runs in one store transaction, because the checks and changes after `settle` can still fail.
 */
import { moveJob } from '../booking/moving.ts';
import { requestedSubject } from '../booking/requested.ts';
import { fail, type BackEnd } from '../http.ts';
import { cancelJob } from '../jobs/cancelling.ts';
import { bookingOf, bookings } from '../records/booking.ts';
import { prosLacking, sharesOf } from '../records/job-pro.ts';
import { findOpenJob, jobOfBooking, refusePast, type TimedJob } from '../records/job.ts';
import { isOutdated, messages, type Suggestion } from '../records/message.ts';
import { find } from '../resource.ts';
import type { Session } from '../session.ts';
import { Inbox } from './inbox.ts';
import { ownMember } from './rooms.ts';
import { addEntry, isReachable, undelivered } from './writing.ts';

/** What the user has agreed to. Missing fields are as suggested. */
export interface Agreed {
  booking_id?: number | undefined;
  new_date?: string | undefined;
  new_start_time?: string | undefined;
}

export function performSuggestion(backEnd: BackEnd, session: Session, id: number, agreed: Agreed): void {
  const { store, account, user } = session;
  store.transaction(() => {
    // The status is stored before the work is done, so a refusal further down relies on the
    // transaction to leave the suggestion waiting.
    const { room, ...suggestion } = settle(session, id, 'performed');
    const { name, data } = suggestion;
    if (name === 'send_chat_room_message') {
      if (!isReachable(room)) fail(422, undelivered);
      addEntry(store, account.id, room, { from_member: ownMember(user), text: data.message ?? '' });
      return;
    }

    const booking = find(session, bookings, data.booking_id ?? 0);
    // An omitted id counts as agreement. If the suggestion is about booking 7, then 7 or nothing
    // passes and 8 is refused.
    if ((agreed.booking_id ?? booking.id) !== booking.id) fail(422, 'This suggestion is about another job.');
    const job = findOpenJob(store, account.id, jobOfBooking(store, account.id, booking.id).id);
    if (isOutdated(store, account.id, suggestion))
      fail(422, 'This suggestion is out of date: the job has another day now, or the day is over.');
    // This comes before the choice of action, so it also stops a cancellation when the
    // conversation's pro has left and the job is full.
    const crew = crewWith(session, job, data.homekeeper_id);
    if (name === 'cancel_booking') cancelJob(backEnd, account.id, { job_id: job.id });
    else
      move(backEnd, session, job, crew, {
        homekeeper_id: data.homekeeper_id,
        date: agreed.new_date ?? data.new_date,
        time: agreed.new_start_time ?? data.new_start_time,
      });
  });
}

export function hideSuggestion(session: Session, id: number): void {
  settle(session, id, 'hidden');
}

/** A suggestion can be answered only once, but hidden again. */
function settle(session: Session, id: number, status: Suggestion['status']) {
  const inbox = new Inbox(session);
  const entry = inbox.entry(id);
  const suggestion = entry.suggestion ?? fail(404, 'This suggestion does not exist any more.');
  // Waiting may become performed or hidden, and hidden may become hidden again. Performed to
  // hidden and hidden to performed are refused.
  const isHiddenAgain = status === 'hidden' && suggestion.status === 'hidden';
  if (suggestion.status !== 'waiting' && !isHiddenAgain)
    fail(422, 'This suggestion has already been answered.');
  session.store.update(messages, session.account.id, id, { suggestion: { ...suggestion, status } });
  return { ...suggestion, room: inbox.roomByKey(entry.chat_room_key) };
}

/** The job's pros. If the conversation's pro has dropped out, they join again, provided that a place is free. */
function crewWith({ store, account }: Session, job: TimedJob, homekeeper_id: number | undefined): number[] {
  const crew = sharesOf(store, account.id, job).map((share) => share.homekeeper_id);
  if (!homekeeper_id || crew.includes(homekeeper_id)) return crew;
  if (!prosLacking(store, account.id, job)) fail(422, 'Another pro has this job now.');
  // With crew [4] and pro 9 from the conversation, a job that still lacks a pro gives [4, 9].
  return [...crew, homekeeper_id];
}

/** The job keeps its service, and all its pros must be free. */
function move(
  backEnd: BackEnd,
  session: Session,
  job: TimedJob,
  homekeeper_ids: number[],
  wish: { homekeeper_id: number | undefined; date: string | undefined; time: string | undefined },
): void {
  const { store, account } = session;
  if (!wish.date && !wish.time) fail(422, 'Please choose a new time.');
  // A missing part comes from the job: for a job at 10:00, a wish with only the time 13:00 keeps
  // the day.
  const { date = job.date, time = job.start_time } = wish;
  refusePast(store, account.id, { address_id: job.address_id, date, time });
  const { answers, backup_times } = bookingOf(store, account.id, job);
  const subject = requestedSubject(session, job.address_id, job.service_type_key);
  const returning = wish.homekeeper_id;
  const cart = { ...subject, frequency: 'once' as const, answers, backup_times, returning };
  moveJob(backEnd, session, job, cart, { date, time, homekeeper_ids });
  // The shares are read again after the move, since a pro may not have a place at the new time.
  // One missing pro refuses the whole move, and the transaction has to undo it.
  const coming = sharesOf(store, account.id, job).map((share) => share.homekeeper_id);
  if (homekeeper_ids.some((id) => !coming.includes(id)))
    fail(422, 'This time is not available any more. Please choose another one.');
}
