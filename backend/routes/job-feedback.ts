/*
 * Handles what a customer reports after a job: ratings, app reviews, parking costs, no-shows and
 * disputes. A share is a JobPro record, the part one pro has in one job, and ratings and disputes
 * refer to it and not to the job. The routes check the request, the ownership and the member's
 * role, and then call the feedback or money module that does the work. The feedback routes share
 * requestedShare for the lookup and, except for the POST, showFeedback for the answer.
 */
import { z } from 'zod';
import type { AppReviewAttempt, AppReviewInformation, JobFeedback } from '../../src/models/job-feedback.ts';
import type { ParkingReimbursementRequest } from '../../src/models/parking-reimbursement.ts';
import { openDispute } from '../feedback/disputes.ts';
import { reportNoShow } from '../feedback/no-show.ts';
import { findFinishedShare, rateShare } from '../feedback/rating.ts';
import { body, fail, id, optionalText, text, type App, type Call } from '../http.ts';
import { showPros } from '../jobs/views/parts.ts';
import { payParking } from '../money/tips.ts';
import { mayBlock } from '../pros/blocking.ts';
import { query } from '../query.ts';
import { appReviewAttempts, feedbacks } from '../records/feedback.ts';
import { jobPros, sharesOf, type JobPro } from '../records/job-pro.ts';
import { jobs } from '../records/job.ts';
import { parkingRequests, type ParkingRequest } from '../records/parking-request.ts';
import { findPro } from '../records/pro.ts';
import { find } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';
import type { Stored } from '../store.ts';

const base = '/api/v1/customer';
const feedbackPath = `${base}/cleanings/:job{[0-9]+}/feedbacks/:share{[0-9]+}`;
const parkingPath = `${base}/cleanings/:job{[0-9]+}/parking-reimbursements`;

const ratingType = z.enum(['positive', 'negative']);
/**
 * The answers are an open set of keys, each with a simple value, so new questions need no change
 * here. Keys are limited to 100 characters.
 */
const rating = z.object({
  feedback: z.object({ type: ratingType, text: optionalText }),
  answers: z.record(z.string().max(100), z.union([text, z.number(), z.boolean(), z.null()])).nullish(),
});

/**
 * homekeeper_ids lists the pros to block and may be empty, while the tuple demands exactly one
 * entry for the pro who did not come. The amount is required even if add_credit is false, and is
 * then ignored.
 */
const noShow = z.object({
  job_id: id,
  homekeeper_ids: z.array(id),
  add_credit: z.boolean(),
  amount: z.int().min(0),
  performances: z.tuple([z.object({ performance: z.literal('no_show'), homekeeper_id: id })]),
});

const wrongPercentage = 'Please ask for 1 to 100 % of the cost.';
/**
 * The percentage is a whole number with both ends allowed, and all three ways to miss it give the
 * same message. The text is trimmed before its length is checked, so a message of spaces is
 * refused as empty.
 */
const claim = z.object({
  homekeeper_job_id: id,
  cashback_type: z.enum(['credit', 'refund']),
  percentage: z.int(wrongPercentage).min(1, wrongPercentage).max(100, wrongPercentage),
  message: text.trim().min(1, 'Please enter a message.'),
});

const reviewPages = {
  ios: { id: 1, url: 'https://reviews.example.com/ios' },
  android: { id: 2, url: 'https://reviews.example.com/android' },
  web: { id: 3, url: 'https://reviews.example.com/web' },
};

export default function (app: App): void {
  app.get(feedbackPath, (c) => {
    const session = signedIn(c);
    return c.json(showFeedback(session, requestedShare(c, session)));
  });

  // Opening the page rates nothing yet: the customer may leave it again.
  app.post(feedbackPath, async (c) => {
    const session = signedIn(c);
    await body(c, z.object({ type: ratingType }));
    // The result is dropped: the call is here only for its check that the share can be rated.
    findFinishedShare(session.store, session.account.id, requestedShare(c, session).id);
    return c.json({});
  });

  app.put(feedbackPath, async (c) => {
    const session = signedIn(c);
    const { feedback, answers } = await body(c, rating);
    // Asking to block the pro needs one of the mayBlock roles. The check stands before rateShare,
    // so a member who is refused stores no rating either.
    if (answers?.['blacklist_hk'] === true) session.only(...mayBlock);
    // Each type keeps only its own part. A positive rating passes on the text, or '' if there is
    // none, and drops the answers. A negative one passes on the answers, or {}, and drops the
    // text.
    rateShare(c.var, session.account.id, {
      homekeeper_job_id: requestedShare(c, session).id,
      ...(feedback.type === 'positive'
        ? { type: 'positive', text: feedback.text ?? '' }
        : { type: 'negative', answers: answers ?? {} }),
    });
    // The share is looked up again after rateShare, because showFeedback takes the feedback type
    // from the share itself.
    return c.json(showFeedback(session, requestedShare(c, session)));
  });

  app.get(`${base}/app-reviews/information`, (c) => {
    const session = signedIn(c);
    const { platform } = query(c, z.object({ platform: z.enum(['ios', 'android', 'web']) }));
    // The customer is asked only while no attempt is stored, so a single prompt, even one that was
    // never followed, ends the asking.
    return c.json({
      ask_for_review: !session.list(appReviewAttempts).length,
      review_page: reviewPages[platform],
    } satisfies AppReviewInformation);
  });

  app.post(`${base}/app-reviews`, async (c) => {
    const { store, account } = signedIn(c);
    const prompt = await body(
      c,
      z.object({ app_review_page_id: id, source: text, prompted_at: z.iso.datetime() }),
    );
    // Stored as soon as the prompt was shown. review_at stays null until the PUT route below adds
    // the time of the click.
    return c.json(
      store.create(appReviewAttempts, account.id, { ...prompt, review_at: null }) satisfies AppReviewAttempt,
    );
  });

  app.put(`${base}/app-reviews/:id{[0-9]+}`, async (c) => {
    const session = signedIn(c);
    const click = await body(c, z.object({ review_at: z.iso.datetime() }));
    const attempt = find(session, appReviewAttempts, c.req.param('id'));
    return c.json(session.store.update(appReviewAttempts, session.account.id, attempt.id, click));
  });

  app.get(parkingPath, (c) => {
    const session = signedIn(c);
    const job = find(session, jobs, c.req.param('job'));
    const requests = session.store.where(parkingRequests, session.account.id, 'job_id', job.id);
    return c.json(requests.map((request) => showParking(session, request)));
  });

  app.put(`${parkingPath}/:id{[0-9]+}/response`, async (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const { status } = await body(c, z.object({ status: z.enum(['approved', 'rejected']) }));
    const request = find(session, parkingRequests, c.req.param('id'));
    const { job_id, homekeeper_job_id, amount } = request;
    // The request is found by its own id alone, so the job in the path has to be compared
    // separately. Number is needed because path parameters are text.
    if (job_id !== Number(c.req.param('job'))) fail(404, 'This record does not exist any more.');
    // Only a pending request can be answered, which keeps a second approval from paying the same
    // parking costs again.
    if (request.status !== 'pending') fail(422, 'This request has already been answered.');
    // The payment and the new status belong together: if payParking throws, the request stays
    // pending and can be answered later.
    store.transaction(() => {
      if (status === 'approved') payParking(c.var, account.id, { job_id, homekeeper_job_id, amount });
      store.update(parkingRequests, account.id, request.id, { status });
    });
    // request was read before the update, so the new status is laid over it for the answer.
    return c.json(showParking(session, { ...request, status }));
  });

  app.post('/api/v1/customers/:id{[0-9]+}/homekeeper-did-not-show-up', async (c) => {
    const session = signedIn(c);
    if (Number(c.req.param('id')) !== session.account.id) fail(403, 'This is not your account.');
    const report = await body(c, noShow);
    const [{ homekeeper_id }] = report.performances;
    // Nobody else may be blocked with this report. If pro 7 did not come, [7] and [] pass, while
    // [7, 8] is refused.
    if (report.homekeeper_ids.some((pro) => pro !== homekeeper_id))
      fail(422, 'Only the pro who did not show up can be blocked here.');
    // A role is needed only for blocking, so a member without it can still report the no-show with
    // an empty list.
    if (report.homekeeper_ids.length) session.only(...mayBlock);
    // The two optional wishes become plain values here: a credit of 0 means none, and any id in
    // the list means block, as the check above has already tied it to this pro.
    reportNoShow(c.var, session.account.id, {
      job_id: find(session, jobs, report.job_id).id,
      homekeeper_id,
      credit: report.add_credit ? report.amount : 0,
      block: report.homekeeper_ids.length > 0,
    });
    return c.json({});
  });

  app.post(`${base}/cleaning-disputes`, async (c) => {
    const session = signedIn(c);
    const input = await body(c, claim);
    // The result is not used: the lookup ends the request if the session has no such share, before
    // a dispute is opened.
    find(session, jobPros, input.homekeeper_job_id);
    const { id, concierge_item_id } = openDispute(c.var, session.account.id, input);
    return c.json({ id, concierge_item_id });
  });
}

/**
 * Finds the share named in the path and makes sure that it belongs to the job in the same path. If
 * share 40 is on job 11, asking for it under job 12 gives a 404, just as for a missing record.
 */
function requestedShare(c: Call, session: Session): Stored<JobPro> {
  const share = find(session, jobPros, c.req.param('share') ?? '');
  return share.job_id === Number(c.req.param('job')) ? share : fail(404, 'This pro was not on this job.');
}

/**
 * Builds the page for one share, together with the other pros on the same job. It works before and
 * after a rating.
 */
function showFeedback(session: Session, share: Stored<JobPro>): JobFeedback {
  // Contains the requested share as well. others leaves it out, while homekeeper_jobs below lists
  // them all.
  const shares = sharesOf(session.store, session.account.id, { id: share.job_id });
  const others = shares.filter(({ id }) => id !== share.id);
  // Feedback is stored under the id of its share, as text. Without a record both fall back to
  // empty values, so the code below needs no further checks.
  const { text = '', answers = {} } = session.store.find(feedbacks, String(share.id)) ?? {};
  // Without a feedback type, homekeeper_job_feedback is that empty value itself and no object is
  // built. Answers turn from an object into pairs, so { late: true } becomes one entry with key
  // 'late' and value true.
  return {
    homekeeper: showPros(session, [share])[0] ?? fail(404, 'This pro does not exist any more.'),
    other_homekeepers: showPros(session, others),
    homekeeper_jobs: shares.map(({ id, homekeeper_id, feedback_type }) => ({
      id,
      user_id: homekeeper_id,
      feedback_type,
    })),
    homekeeper_job_feedback: share.feedback_type && {
      type: share.feedback_type,
      text,
      answers: Object.entries(answers).map(([key, value]) => ({ key, value })),
    },
  };
}

function showParking(
  { store, account }: Session,
  request: Stored<ParkingRequest>,
): ParkingReimbursementRequest {
  const { id, status, amount, photo_url } = request;
  // If the pro cannot be found any more the name is empty, so the old request can still be shown.
  const name = findPro(store, account.id, request.homekeeper_id)?.name ?? '';
  return { id, status, amount, photo_url, homekeeper: { name } };
}
