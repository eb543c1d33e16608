/*
 * Finds other times for a job and stores or passes on the times a customer picks. Both routes that
 * list times share `timesAround`, which returns the coming starts together with the `Marketplace`
 * they were checked against, so the caller can ask that same market about crews or past times. The
 * substitute route then marks each time as bookable at once or only on request. The two posting
 * routes check the picked times with the same schema, but one starts a search for the job and the
 * other saves them on the booking.
 */
import { z } from 'zod';
import type { BackupTimeOption } from '../../src/models/backup-time-option.ts';
import type { SubstituteTime } from '../../src/models/substitute-time.ts';
import { eachDay, Marketplace, startTimes } from '../booking/marketplace.ts';
import { requestedSubject } from '../booking/requested.ts';
import { body, type App } from '../http.ts';
import { seekSubstitute } from '../jobs/search.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { clock, day } from '../query.ts';
import { addresses } from '../records/address.ts';
import { bookingOf, bookings, minuteOf } from '../records/booking.ts';
import { lostSharesOf, sharesOf } from '../records/job-pro.ts';
import { findOpenJob, hasPassed, isClosed, jobOfBooking, jobs, jobsAt, type Job } from '../records/job.ts';
import { plans } from '../records/plan.ts';
import { prosOfAccount } from '../records/pro.ts';
import { find } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';

// Offers other times for a job whose pro can't come.

const chosenTimes = z.object({ times: z.array(z.object({ date: day, start_time: clock })).max(500) });

/**
 * Here the id is a booking's, whereas in `oneJob` it is a job's.
 */
const backupTimes = '/api/v1/customer/bookings/:id{[0-9]+}/backup-times';
const oneJob = '/api/v1/customer/cleanings/:id{[0-9]+}';

export default function (app: App): void {
  app.get('/api/v1/customer/addresses/:id{[0-9]+}/substitute-available', (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const job = jobsAt(session, find(session, addresses, c.req.param('id')).id).find((job) => {
      // Leaves out jobs that are over and jobs no pro has dropped out of. Together with the test
      // below, a job qualifies only if it has lost shares and none remaining.
      if (isClosed(job) || hasPassed(job) || !lostSharesOf(store, account.id, job).length) return false;
      const { plan_id } = bookingOf(store, account.id, job);
      // A booking without a plan never qualifies, nor does one whose plan isn't active.
      const isOfPlan = plan_id !== null && session.get(plans, plan_id)?.state === 'active';
      return isOfPlan && !sharesOf(store, account.id, job).length;
    });
    return c.json({ substitute_available_for_job_id: job?.id ?? null });
  });

  // A time can be booked at once if one of the account's pros is free then.
  app.get(`${oneJob}/substitute-times`, (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const job = findOpenJob(store, account.id, find(session, jobs, c.req.param('id')).id);
    const lost = lostSharesOf(store, account.id, job);
    // The last lost share's `left` overrides the job's own date and time, giving the start the job
    // had when that pro left. If there is no lost share or no `left`, the spread adds nothing and
    // the former start equals the present one.
    const { market, times } = timesAround(session, job, 4, { ...job, ...lost.at(-1)?.left });
    // Pros of the account whom this market doesn't find are dropped, since the empty list vanishes
    // in `flatMap`.
    const known = prosOfAccount(store, account.id).flatMap(({ id }) => market.find(id) ?? []);
    // Whether a pro has dropped out for this day.
    const isLost = (id: number, day: string) =>
      lost.some(({ homekeeper_id, left }) => homekeeper_id === id && (left?.date ?? job.date) === day);
    return c.json(
      times.map((time): SubstituteTime => {
        // A pro who dropped out is excluded for that day only and can still be offered on the
        // others. The day is the one noted in `left`, or the job's present date if none was noted.
        const wanted = known.filter((pro) => !isLost(pro.homekeeper_id, time.date));
        // Cut to the number of pros the job needs: with two needed and four free, the first two
        // are offered. An empty crew turns the action into a request.
        const crew = market.crewAt(wanted, time.date, time.start_time).slice(0, market.needed);
        return {
          cleaning: { id: job.id, ...time },
          homekeepers: crew.map((id) => ({ id })),
          action: crew.length ? 'reschedule_cleaning' : 'request_substitute',
        };
      }),
    );
  });

  app.post(`${oneJob}/request-substitutes`, async (c) => {
    const { times } = await body(c, chosenTimes);
    const session = signedIn(c);
    // The lookup through the session comes first, so `seekSubstitute` only receives a job that
    // `find` accepted for this session.
    const { id: job_id } = find(session, jobs, c.req.param('id'));
    seekSubstitute(c.var, session.account.id, { job_id, times });
    return c.json({});
  });

  app.get(backupTimes, (c) => {
    const session = signedIn(c);
    const booking = find(session, bookings, c.req.param('id'));
    const job = jobOfBooking(session.store, session.account.id, booking.id);
    const { market, times } = timesAround(session, job, 7);
    // Also shows the chosen backup times outside the marketplace's hours.
    const chosen = booking.backup_times.filter(({ date, start_time }) => !market.isPast(date, start_time));
    // The chosen times must come last. In the map below a later entry replaces an earlier one with
    // the same start, so a time in both lists ends up selected.
    const slots: BackupTimeOption[] = [
      ...times.map((time) => ({ ...time, selected: false })),
      ...chosen.map((time) => ({ ...time, selected: true })),
    ];
    // The key joins date and time, such as `2030-03-10 09:00`. Sorting these keys as text
    // therefore also puts them in order of time.
    const byStart = new Map(slots.map((slot) => [`${slot.date} ${slot.start_time}`, slot]));
    return c.json([...byStart.keys()].sort().map((start) => byStart.get(start)));
  });

  app.post(backupTimes, async (c) => {
    const session = signedIn(c);
    const { times } = await body(c, chosenTimes);
    const { id } = find(session, bookings, c.req.param('id'));
    // Replaces the whole list, so times missing from the request are dropped and an empty list
    // clears them.
    session.store.update(bookings, session.account.id, id, { backup_times: times });
    return c.json({});
  });
}

/**
 * The coming starts on `days` days, beginning with the job's own day. If the job has waited in vain for a substitute
 * at another time, it can also return to its former time.
 */
function timesAround(session: Session, job: Job & { id: number }, days: number, former: Job = job) {
  const subject = requestedSubject(session, job.address_id, job.service_type_key);
  const market = new Marketplace(session, { ...subject, moving: [job.id] });
  const today = todayAt(subject.property);
  const own = [job, former];
  // Past dates are raised to today before sorting. With today the 10th, the job on the 12th and
  // its former start on the 9th, `first` is the 10th and `last` the 12th. Four days then reach
  // from the 10th to the 15th, counted from the later date.
  const [first = today, last = first] = own.map(({ date }) => (date > today ? date : today)).sort();
  // The work must be done by 23:00. A service of 150 minutes may start at 20:30 but not at 21:00.
  // `first` only lends a date to the sum, so the result holds for every day.
  const endsInTime = (time: string) =>
    minuteOf(`${first}T${time}`) + subject.service.duration_in_minutes <= minuteOf(`${first}T23:00`);
  // Includes the job's own start: a private pro may begin at any hour.
  const startsOn = (date: string) =>
    new Set([
      ...startTimes.filter(endsInTime),
      ...own.filter((start) => start.date === date).map(({ start_time }) => start_time),
    ]);
  // The set has already merged the job's own start with an equal standard one. Own starts are
  // added after the standard ones, so each day is sorted again.
  const times = eachDay(first, addDays(last, days - 1))
    .flatMap((date) => [...startsOn(date)].sort().map((start_time) => ({ date, start_time })))
    .filter(({ date, start_time }) => !market.isPast(date, start_time));
  return { market, times };
}
