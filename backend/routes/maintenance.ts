/*
 * Serves maintenance tasks and the attachments, photos and comments that hang on them. A schema
 * parses each written body, the session supplies the records, and helpers do most of the writing
 * and are told which user acted. Replies that show a task share one view, which takes the wanted
 * `includes` from the query. A record that hangs on a task is removed only after the task itself
 * was found in the session, so access to the task decides over its records.
 */
import { z } from 'zod';
import type { IssueReportType } from '../../src/models/issue-report.ts';
import { mergeCustomValues } from '../custom-values.ts';
import { body, customFields, fail, given, id, nameText, text, type App, type Call } from '../http.ts';
import { addActivity } from '../maintenance/activities.ts';
import { checkProperty, dayOrMoment, propertyId } from '../maintenance/input.ts';
import { addPhoto, link, removePhoto, unlink } from '../maintenance/links.ts';
import { addTask, changeTask, removeTask } from '../maintenance/tasks.ts';
import { showLinkedJob, shownTasks } from '../maintenance/views.ts';
import { uploadAddress } from '../outside/object-storage.ts';
import { listOf, query } from '../query.ts';
import {
  issueReportActivities,
  issueReportAttachments,
  issueReportPhotos,
  issueReports,
  issueReportTypes,
  statuses,
  urgencies,
} from '../records/issue-report.ts';
import { jobPros } from '../records/job-pro.ts';
import { jobs } from '../records/job.ts';
import { find, send, sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';
import type { Kind } from '../store.ts';

const base = '/api/v1/customer';
const tasks = `${base}/issue-reports`;
const one = `${tasks}/:id{[0-9]+}`;

/** Turns the empty text of an emptied field into null. */
const emptiable = <Schema extends z.ZodType>(schema: Schema) =>
  z.preprocess((value) => (value === '' ? null : value), schema.nullish());

/**
 * Shared by creating and changing a task. For the emptiable fields, a missing key stays undefined
 * while an empty text becomes null, so "not mentioned" and "cleared" remain different.
 */
const fields = z.object({
  title: emptiable(nameText).optional(),
  description: emptiable(text).optional(),
  address_id: given(propertyId),
  status: given(z.enum(statuses, 'Please choose a status.')),
  urgency: given(z.enum(urgencies, 'Please choose an urgency.')),
  issue_report_type_id: given(
    id.refine((type) => issueReportTypes.some(({ id }) => id === type), 'Please choose a type.'),
  ),
  due_date: emptiable(dayOrMoment).optional(),
  assigned_to_concierge: given(z.boolean()),
});

const photo = z.object({
  // The key of an upload, without the folder of the deployment.
  photo_url: text.min(1).transform(uploadAddress),
  description: text.nullable().default(null),
});

/**
 * Narrows the shared fields for creation: the property becomes required here, though a change may
 * leave it out.
 */
const newTask = fields.extend({
  address_id: propertyId,
  homekeeper_job_id: id.nullish(),
  issue_report_photos: given(z.array(photo).max(100)),
});

/**
 * `display_order` and `archived` exist only in this schema. A new task that names them loses them
 * in parsing, since z.object drops unknown keys.
 */
const change = z.object({
  params: fields.extend({ display_order: z.int().nullish(), archived: given(z.boolean()) }).optional(),
  custom_fields: customFields,
});

const newLink = z.object({
  issue_report_id: id,
  attachable_type: z.enum(['Booking', 'CustomerMember', 'RoomObject']),
  attachable_id: id,
});

const noComment = 'Please enter a message to send.';
/**
 * Trimming comes before the length checks, so a comment of spaces alone is refused, and the 20,000
 * characters are counted without the outer spaces.
 */
const newComment = z.object({
  issue_report_id: id,
  activity_type: z.literal('comment'),
  comment: z.string(noComment).trim().min(1, noComment).max(20_000),
});

const shown = (c: Call, session: Session) =>
  shownTasks(session, query(c, z.object({ includes: listOf(text).default([]) })).includes);

/** Only people who see a task may see its records. */
function findOnTask<T extends { issue_report_id: number }>(session: Session, kind: Kind<T>, id: string) {
  const record = find(session, kind, id);
  // Called only for its check: the result is dropped, and a task that is out of reach ends the
  // request here before the record is returned.
  find(session, issueReports, record.issue_report_id);
  return record;
}

export default function (app: App): void {
  serveTasks(app);
  serveWhatHangsOnTasks(app);
  app.get(`${base}/issue-report-types`, (c) => c.json(issueReportTypes satisfies IssueReportType[]));

  // Redirects shared links to their pages, which ask for the sign-in.
  for (const [shared, page] of [
    ['tasks', 'maintenance'],
    ['archived-tasks', 'archived-maintenance'],
    ['recurring-tasks', 'recurring-maintenance'],
  ]) {
    // Both parts must be digits, so the redirect target is built from numbers only and stays on
    // this site.
    app.get(`/${shared}/:property{[0-9]+}/:id{[0-9]+}`, (c) =>
      c.redirect(`/${page}/${c.req.param('property')}/${c.req.param('id')}`),
    );
  }
}

function serveTasks(app: App): void {
  app.get(tasks, (c) => {
    const session = signedIn(c);
    return sendList(c, session, session.list(issueReports), shown(c, session));
  });

  app.get(one, (c) => {
    const session = signedIn(c);
    return send(c, session, find(session, issueReports, c.req.param('id')), shown(c, session));
  });

  app.post(tasks, async (c) => {
    const session = signedIn(c);
    const { store, account, user: by } = session;
    // The job and the photos are taken out because they are not fields of the task; they become
    // records of their own once the task has an id.
    const { homekeeper_job_id, issue_report_photos: photos = [], ...wanted } = await body(c, newTask);
    checkProperty(session, wanted.address_id);
    // One of the two texts is enough. A title of two spaces with the description "Tap drips"
    // passes, while two blank texts are refused.
    if (!wanted.title?.trim() && !wanted.description?.trim()) fail(422, 'Please enter a title');
    // The given id names a record in `jobPros`, not a job, so it takes two lookups to reach the
    // job. Both run before the transaction, so a bad id fails before anything is written. Without
    // an id, `job` is falsy and no link is made.
    const job = homekeeper_job_id && find(session, jobs, find(session, jobPros, homekeeper_job_id).job_id);
    // The task, its photos and its link belong together, so they are written in one transaction.
    // The task comes first because the others need its id.
    return store.transaction(() => {
      const task = addTask(c.var, account.id, wanted, { by });
      for (const photo of photos) addPhoto(store, account.id, { ...photo, issue_report_id: task.id }, { by });
      // A job is attached by its `booking_id`, not by its own id.
      if (job)
        link(store, account.id, task, { attachable_type: 'Booking', attachable_id: job.booking_id }, { by });
      return send(c, session, task, shown(c, session));
    });
  });

  app.put(one, async (c) => {
    const session = signedIn(c);
    const { params, custom_fields: values } = await body(c, change);
    const before = find(session, issueReports, c.req.param('id'));
    // Either part may be sent alone, but a body with neither would change nothing and is refused.
    if (!params && !values) fail(422, 'The field "params" is missing or not valid.');
    checkProperty(session, params?.address_id);
    // Merging starts from the stored values of the task, so the helper sees both the old and the
    // newly sent ones.
    const custom_fields = mergeCustomValues(session, 'IssueReport', before.custom_fields, values);
    const task = changeTask(
      c.var,
      session.account.id,
      before,
      { ...params, custom_fields },
      { by: session.user },
    );
    return send(c, session, task, shown(c, session));
  });

  app.post(`${one}/resolve`, (c) => {
    const session = signedIn(c);
    const before = find(session, issueReports, c.req.param('id'));
    // Uses the same function as an ordinary change, so resolving a task and setting its status to
    // done by hand take the same path.
    const task = changeTask(c.var, session.account.id, before, { status: 'done' }, { by: session.user });
    return send(c, session, task, shown(c, session));
  });

  app.delete(one, (c) => {
    const session = signedIn(c);
    removeTask(session.store, session.account.id, find(session, issueReports, c.req.param('id')));
    return c.body(null, 204);
  });
}

function serveWhatHangsOnTasks(app: App): void {
  app.post(`${base}/issue-report-attachments`, async (c) => {
    const session = signedIn(c);
    const target = await body(c, newLink);
    const task = find(session, issueReports, target.issue_report_id);
    const made = link(session.store, session.account.id, task, target, { by: session.user });
    // Only a booking has a job to show. For other types `job_data` is undefined, and JSON leaves
    // the key out of the reply.
    const job = made.attachable_type === 'Booking' ? showLinkedJob(session, made.attachable_id) : undefined;
    return c.json({ ...made, attachment_id: made.id, job_data: job?.job_data });
  });

  app.delete(`${base}/issue-report-attachments/:id{[0-9]+}`, (c) => {
    const session = signedIn(c);
    const found = findOnTask(session, issueReportAttachments, c.req.param('id'));
    unlink(session.store, session.account.id, found, { by: session.user });
    return c.body(null, 204);
  });

  app.post(`${base}/issue-report-photos`, async (c) => {
    const session = signedIn(c);
    const wanted = await body(c, photo.extend({ issue_report_id: id }));
    // The id in the body is only a claim by the caller. This lookup stops the request if the
    // session has no such task, before the photo is stored.
    find(session, issueReports, wanted.issue_report_id);
    return c.json(addPhoto(session.store, session.account.id, wanted, { by: session.user }));
  });

  app.delete(`${base}/issue-report-photos/:id{[0-9]+}`, (c) => {
    const session = signedIn(c);
    const found = findOnTask(session, issueReportPhotos, c.req.param('id'));
    removePhoto(session.store, session.account.id, found, { by: session.user });
    return c.body(null, 204);
  });

  app.post(`${base}/issue-report-activities`, async (c) => {
    const session = signedIn(c);
    const { comment, ...entry } = await body(c, newComment);
    find(session, issueReports, entry.issue_report_id);
    // The text arrives as `comment` but is stored as `data.content`, so it is separated from the
    // rest of the entry above.
    const data = { content: comment };
    return c.json(addActivity(session.store, session.account.id, { ...entry, data }, { by: session.user }));
  });

  app.delete(`${base}/issue-report-activities/:id{[0-9]+}`, (c) => {
    const session = signedIn(c);
    const { id, activity_type, by_user } = findOnTask(session, issueReportActivities, c.req.param('id'));
    // Entries of other types cannot be deleted here, even by the user who caused them. An entry
    // without a user is refused too, because undefined never equals the id of the signed-in user.
    if (activity_type !== 'comment' || by_user?.id !== session.user.id)
      fail(403, 'You can only delete your own comments.');
    session.store.remove(issueReportActivities, session.account.id, id);
    return c.body(null, 204);
  });
}
