/*
 * Describes one job in detail, with its address, booking, plan, pros and reports, and separately
 * how it was paid. `showJobDetail` collects the records and relies on `sharesByState` to divide
 * the pros into those on the job and the last one who left. Each of these shares then goes through
 * `showShare`, which adds the worked minutes from `showDurations`. `showPayment` stands apart: it
 * needs only a job's id and reads the ledger instead of the job.
 */
import type { HomekeeperJob, JobDetail } from '../../../src/models/job-detail.ts';
import { fail } from '../../http.ts';
import { debitsFor, total } from '../../money/ledger.ts';
import { placeOf } from '../../records/address.ts';
import { bookingOf } from '../../records/booking.ts';
import { credits } from '../../records/credit.ts';
import { lostSharesOf, quotedPrice, sharesOf, type JobPro } from '../../records/job-pro.ts';
import { isCancelled, startOf, type Job, type TimedJob } from '../../records/job.ts';
import { moments, type MomentType } from '../../records/moment.ts';
import { plans } from '../../records/plan.ts';
import type { Session } from '../../session.ts';
import type { Store, Stored } from '../../store.ts';
import { todayAt } from '../times.ts';
import { showPros, showService, showTimelines } from './parts.ts';

/** "completed" and "incomplete" tell the application that a job is over. */
export const jobStatus = (job: TimedJob): string => (isCancelled(job) ? 'incomplete' : job.job_progress);

/** A job for the pages about past jobs, feedback and bills. The pros of a cancelled job count as inactive. */
export function showJobDetail(session: Session, job: TimedJob): JobDetail {
  const { store, account } = session;
  // Without an address the page can't be made, so this ends the call with a 404 before any of the
  // fields below are read.
  const address =
    placeOf(store, account.id, job.address_id) ?? fail(404, 'This record does not exist any more.');
  const { address_name, address1, address2, city, zip, timezone, latitude, longitude } = address;
  const booking = bookingOf(store, account.id, job);
  // A booking without a plan is a single one: it is shown with the state null and the frequency
  // "once".
  const plan = booking.plan_id === null ? undefined : session.get(plans, booking.plan_id);
  const service = showService(session, job.service_type_key);

  const { active, inactive } = sharesByState(store, account.id, job);
  const homekeepers = showPros(session, active);
  const inactivePros = showPros(session, inactive ? [inactive] : []);
  const timelines = showTimelines(session, job);
  // `team_id` is set only for private jobs and comes from the first pro on the job, or else from
  // the last who left. A job without a quoted price shows 0. `timeline` joins the lines pro after
  // pro, so its time order holds within one pro's reports, not across pros.
  return {
    id: job.id,
    card_type: job.requested_until ? 'job_request' : 'cleaning',
    is_private: job.is_private,
    is_today: job.date === todayAt(address),
    plan_state: plan?.state ?? null,
    plan_frequency: plan?.plan_frequency ?? 'once',
    team_id: job.is_private ? ((homekeepers[0] ?? inactivePros[0])?.main_team_id ?? null) : null,
    job: {
      id: job.id,
      address_id: job.address_id,
      address1,
      address2,
      city,
      zip,
      date: job.date,
      start_time: job.start_time,
      start_datetime: job.start.toISO() ?? job.date,
      start_datetime_local: startOf(job),
      job_progress: job.job_progress,
      status: jobStatus(job),
      state: isCancelled(job) ? 'cancelled' : job.job_progress,
      is_private: job.is_private,
      plan_id: booking.plan_id,
      cleaning_service_type: service.key,
      service_type_details: service,
    },
    booking: {
      id: booking.id,
      plan_id: booking.plan_id,
      bookable_service: { ...service, price: quotedPrice(store, account.id, job) ?? 0 },
    },
    address: { id: address.id, address_name, address1, address2, city, zip, timezone, latitude, longitude },
    homekeepers,
    homekeeper_jobs: active.map((share) => showShare(session, share)),
    last_inactive_homekeepers: inactivePros,
    last_inactive_homekeeper_job: inactive ? showShare(session, inactive) : null,
    activity_timelines: timelines,
    timeline: timelines.flatMap((line) => line.activity_timeline_items),
  };
}

/** The pros on the job, and the pro who left last. From a cancelled job, all have left. */
export function sharesByState(store: Store, account: number, job: Stored<Job>) {
  const shares = sharesOf(store, account, job);
  // The order decides who counts as the last. If one pro left earlier and two were still on the
  // job when it was cancelled, `active` is empty and `inactive` is the second of those two. With
  // no shares at cancellation, it is the pro who left earlier.
  const gone = [...lostSharesOf(store, account, job), ...(isCancelled(job) ? shares : [])];
  return { active: isCancelled(job) ? [] : shares, inactive: gone.at(-1) };
}

/**
 * The purposes that belong to the job's price. Debits for another purpose are left out of the
 * payments, even when they carry this job's id.
 */
const forTheJob = new Set(['job', 'bill', 'pro_payment', 'processing_fee']);

/** The sources that paid for the job, or for its pro's bill. Each has its processing fee as a negative amount. */
export function showPayment({ store, account }: Session, job: { id: number }): JobDetail['payment'] {
  // A debit counts only if it used a credit that can still be found. The credit's label becomes
  // the source by which the debits are grouped below.
  const paid = debitsFor(store, account.id, { job_id: job.id }).flatMap((debit) => {
    const credit = debit.credit_id && store.get(credits, account.id, debit.credit_id);
    return credit && forTheJob.has(debit.purpose) ? [{ ...debit, source: credit.label }] : [];
  });
  // Credits with the same label become one payment, and the payments keep the order in which their
  // labels first occur.
  const payments = [...Map.groupBy(paid, ({ source }) => source)].map(([source, uses]) => {
    const fees = uses.filter(({ purpose }) => purpose === 'processing_fee');
    // Subtracting the negative fees takes them out of the sum again. Uses of 100 and a fee of -3
    // add up to 97, and 97 - (-3) gives an amount of 100, with a fee of 3 shown beside it. The
    // percentage is that of the first fee, and without fees the `fee` field is absent.
    return {
      amount: total(uses) - total(fees),
      from_type_name: source.charAt(0).toUpperCase() + source.slice(1),
      ...(fees[0] && { fee: { amount: -total(fees), percentage: fees[0].fee_percentage } }),
    };
  });
  return { cleaning_detail: { payments } };
}

function showShare(session: Session, share: Stored<JobPro>): HomekeeperJob {
  return {
    id: share.id,
    user_id: share.homekeeper_id,
    homekeeper: showPros(session, [share])[0] ?? fail(404, 'This pro does not exist any more.'),
    feedback_type: share.feedback_type,
    job_durations: showDurations(session.store, session.account.id, share),
  };
}

/** How many minutes a pro worked: as entered, and by the moments that they reported. */
export function showDurations(store: Store, account: number, share: Stored<JobPro>) {
  // The moments belong to the whole job, so `timeOf` must also match the share, or one pro's start
  // could be paired with another's end. For each type the first match counts.
  const reported = store.where(moments, account, 'job_id', share.job_id);
  const timeOf = (wanted: MomentType) =>
    Date.parse(
      reported.find(({ type, homekeeper_job_id }) => type === wanted && homekeeper_job_id === share.id)
        ?.created_at ?? '',
    );
  // From 9:00:00 to 11:30:40 is 150.67 minutes, which becomes 151. If either moment is missing,
  // the result is NaN, which is turned into null below, so that "unknown" differs from 0 minutes.
  const minutes = Math.round((timeOf('hk_completed_cleaning') - timeOf('hk_started_cleaning')) / 60_000);
  return {
    reported_by_homekeeper: share.reported_minutes,
    from_start_to_end_moment: Number.isNaN(minutes) ? null : minutes,
  };
}
