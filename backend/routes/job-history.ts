/*
 * Serves the history of past jobs, tips, the completion of a job and links for sharing. The
 * history narrows the stored jobs by date, adds their times with timeJobs and then keeps those
 * that are over or cost a cancellation fee. Shared links have two sides: a signed-in customer
 * creates one and receives its uuid, and the public route later needs only this uuid. That route
 * has no session, so it works with the account id stored in the link.
 */
import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import type { SharedLink } from '../../src/messages/shared/links/shared-link.ts';
import type { JobHistoryEntry } from '../../src/models/job-history-entry.ts';
import type { SharedJob } from '../../src/models/shared-job.ts';
import { body, id, type App } from '../http.ts';
import { markComplete } from '../jobs/completing.ts';
import { showSharedJob } from '../jobs/views/shared-job.ts';
import { paidFor } from '../money/ledger.ts';
import { setTip, showTips } from '../money/tips.ts';
import { day, query } from '../query.ts';
import { ownerOf } from '../records/account.ts';
import { addresses, placeOf, propertyName } from '../records/address.ts';
import { bookings } from '../records/booking.ts';
import { prosOf } from '../records/job-pro.ts';
import {
  hasPassed,
  isCancelled,
  jobOfBooking,
  jobs,
  statusText,
  timeJobs,
  type TimedJob,
} from '../records/job.ts';
import { ownServiceName } from '../records/service-name.ts';
import { checklists } from '../records/checklist.ts';
import { findLink, hasExpired, sharedLinks } from '../records/shared-link.ts';
import { find, sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';

const base = '/api/v1/customer';

const noAmount = 'Please enter a valid amount.';
/**
 * Whole cents from 0 to 100,000,000, which is one million in the main unit. Used for tips and for
 * the price of a completed job, and 0 is valid for both.
 */
const cents = z.int(noAmount).min(0, noAmount).max(100_000_000, noAmount);

/**
 * The duration is in minutes, from 1 up to 1440, a full day.
 */
const completion = z.object({
  job_amount: cents,
  job_duration: z
    .int('Please select a duration.')
    .min(1, 'Please select a duration.')
    .max(24 * 60),
});

const historyQuery = z.object({
  'filters[from_date]': day.optional(),
  'filters[until_date]': day.optional(),
  homekeeper_id: id.optional(),
});

/**
 * The key decides which other fields are required: a link to a task list needs the property as
 * well. The public route also knows links of the kind 'ai_task', but this schema does not accept
 * them.
 */
const newLink = z.discriminatedUnion('link_origin_key', [
  z.object({ link_origin_key: z.literal('booking'), link_origin_id: id }),
  // The pros' own web app opens this link.
  z.object({ link_origin_key: z.literal('address_task_list'), link_origin_id: id, address_id: id }),
]);

export default function (app: App): void {
  app.get(`${base}/cleanings/history`, (c) => {
    const session = signedIn(c);
    const {
      'filters[from_date]': from,
      'filters[until_date]': until,
      homekeeper_id,
    } = query(c, historyQuery);
    // Both ends are included and a missing one leaves that side open. The dates compare as text,
    // so from 2024-03-01 until 2024-03-31 keeps jobs on both of these days. Filtering first means
    // that timeJobs has fewer jobs to work on.
    const inPeriod = session
      .list(jobs)
      .filter(({ date }) => (!from || date >= from) && (!until || date <= until));
    // hasPassed and hasCostFee take timed jobs, so timeJobs has to come first. The filter for a
    // pro keeps a job if any of its pros matches, also when several worked on it. reverse turns
    // round the new list made by filter, not the stored one.
    const past = timeJobs(session, inPeriod)
      .filter((job) => hasPassed(job) || hasCostFee(session, job))
      .filter(
        (job) =>
          !homekeeper_id || prosOf(session, job).some(({ homekeeper }) => homekeeper.id === homekeeper_id),
      )
      .reverse();
    return sendList(c, session, past, { view: showPastJob });
  });

  app.get(`${base}/cleanings/:id{[0-9]+}/tips`, (c) => {
    const session = signedIn(c);
    return c.json(showTips(session.store, session.account.id, find(session, jobs, c.req.param('id'))));
  });

  app.put(`${base}/cleanings/:id{[0-9]+}/homekeeper_jobs/:share{[0-9]+}/tips`, async (c) => {
    const session = signedIn(c);
    const { amount } = await body(c, z.object({ amount: cents }));
    const job = find(session, jobs, c.req.param('id'));
    const homekeeper_job_id = Number(c.req.param('share'));
    // Job and share are passed on together, with the job already found through the session.
    setTip(c.var, session.account.id, { job_id: job.id, homekeeper_job_id, amount });
    return c.json(showTips(session.store, session.account.id, job));
  });

  app.post(`${base}/bookings/:id{[0-9]+}/complete`, async (c) => {
    const session = signedIn(c);
    const { job_amount: price, job_duration: minutes } = await body(c, completion);
    const booking = find(session, bookings, c.req.param('id'));
    // The request names a booking, but completing works on the job, so the job is looked up in
    // between.
    const job = jobOfBooking(session.store, session.account.id, booking.id);
    markComplete(c.var, session.account.id, { job_id: job.id, price, minutes });
    return c.json({ booking_id: booking.id });
  });

  app.post(`${base}/shared-links`, async (c) => {
    const session = signedIn(c);
    const link = await body(c, newLink);
    // The lookups are made only to stop links to records that the session cannot find. A task list
    // link has two ids, and both are checked.
    if (link.link_origin_key === 'booking') find(session, bookings, link.link_origin_id);
    else {
      find(session, checklists, link.link_origin_id);
      find(session, addresses, link.address_id);
    }
    const account_id = session.account.id;
    // account_id is also written into the record itself, because whoever opens the link has no
    // session that could tell the account. The random uuid is what the link is later found by.
    const { uuid } = session.store.create(sharedLinks, account_id, {
      ...link,
      account_id,
      uuid: randomUUID(),
    });
    return c.json({ uuid });
  });

  // There is no signedIn call here, since the reader may have no account. The uuid leads to the
  // link, and the link to the account whose data is shown.
  app.get('/api/v1/vesk-website/shared-links/:uuid', (c) => {
    const { store } = c.var;
    const link = findLink(store, c.req.param('uuid'));
    const { account_id } = link;
    // Such a link shows an action and not a job. Its expiry is reported as a flag in the answer,
    // so the page can still greet the customer by first name and explain it.
    if (link.link_origin_key === 'ai_task') {
      const customer = { first_name: ownerOf(store, account_id).first_name };
      const action = { action_type: link.action_type, expired: hasExpired(link), customer };
      return c.json({ shared_link_data: action } satisfies SharedLink);
    }
    const job = jobOfBooking(store, account_id, link.link_origin_id);
    return c.json({
      shared_link_data: showSharedJob(store, account_id, job),
    } satisfies SharedLink<SharedJob>);
  });
}

/** A job that was cancelled late costs a fee, so the history shows it even before its planned time. */
const hasCostFee = ({ store, account }: Session, job: TimedJob): boolean =>
  isCancelled(job) && paidFor(store, account.id, { purpose: 'cancellation_fee', job_id: job.id }) > 0;

/**
 * Makes one line of the history. The start is written without an offset, as the local time of the
 * job. The names of several pros are joined with commas, and a job without pros gives an empty
 * text.
 */
function showPastJob(job: TimedJob, session: Session): JobHistoryEntry {
  const people = prosOf(session, job);
  return {
    cleaning_id: job.id,
    service: ownServiceName(session, job.service_type_key),
    start_datetime_local: job.start.toFormat("yyyy-MM-dd'T'HH:mm"),
    address_id: job.address_id,
    display_address: propertyName(placeOf(session.store, session.account.id, job.address_id)),
    is_private: job.is_private,
    job_progress: job.job_progress,
    status: statusText(job),
    homekeeper: people.map(({ homekeeper }) => homekeeper.name).join(', '),
    homekeeper_jobs: people,
  };
}
