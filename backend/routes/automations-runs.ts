/*
 * Lists the runs of a customer's workflows and takes in the webhook calls that start such runs.
 * The list is narrowed by day and by search text in memory before it is sorted and sent. The
 * webhook route works without a session and passes the account, token and payload from the request
 * to `receiveWebhook`, whose result decides between an empty answer and a 404.
 */
import { DateTime } from 'luxon';
import { z } from 'zod';
import { body, fail, text, type App } from '../http.ts';
import { isoDate } from '../jobs/times.ts';
import { query } from '../query.ts';
import { workflowRuns, type WorkflowRun } from '../records/workflow.ts';
import { sendList } from '../resource.ts';
import { signedIn } from '../session.ts';
import { receiveWebhook, webhookPath } from '../workflows/inbound.ts';
import { asText } from '../workflows/texts.ts';
import { showRun } from '../workflows/views.ts';

/** A day, perhaps without leading zeros: "2023-8-10". */
const looseDay = z
  .string()
  .transform((day) => day.replace(/\b\d\b/g, '0$&'))
  .pipe(z.iso.date('Please enter a valid date.'));

const runsQuery = z.object({
  'filters[period[start_date]]': looseDay.optional(),
  'filters[period[end_date]]': looseDay.optional(),
  'filters[search_text]': text.optional(),
});

/** The day of a run in this machine's time zone: the query names none, and the browser runs here, too. */
const dayOf = (run: WorkflowRun) => isoDate(DateTime.fromISO(run.status_updated_at));

/** All texts that the run shows, without the names of their fields. */
const textsIn = (value: unknown): string[] =>
  typeof value === 'object' && value !== null ? Object.values(value).flatMap(textsIn) : [asText(value)];

/**
 * Each text is compared on its own and without regard to case, so a search can't match across the
 * end of one field and the start of the next.
 */
const mentions = (run: WorkflowRun, search: string): boolean =>
  textsIn([
    run.workflow_name,
    run.status,
    run.trigger_name,
    run.trigger_outputs,
    run.workflow_version_action_runs.map((action) => [action.action_name, action.input_values, action.error]),
  ]).some((shown) => shown.toLowerCase().includes(search.toLowerCase()));

export default function (app: App): void {
  app.get('/api/v1/customer/workflow-version-runs', (c) => {
    const session = signedIn(c);
    const {
      'filters[period[start_date]]': start,
      'filters[period[end_date]]': end,
      'filters[search_text]': search,
    } = query(c, runsQuery);
    // Days are compared as text, which is why `looseDay` adds the zeros: "2023-8-10" would sort
    // after "2023-10-01", but "2023-08-10" sorts before it. Both limits include their own day, and
    // a missing one leaves that side open.
    const wanted = session
      .list(workflowRuns)
      .filter((run) => (!start || start <= dayOf(run)) && (!end || dayOf(run) <= end))
      .filter((run) => !search || mentions(run, search));
    return sendList(c, session, wanted, {
      view: showRun,
      // Newest first; of two runs with the same time, the one with the higher id leads, which
      // keeps the order stable between requests.
      order: (a, b) => b.status_updated_at.localeCompare(a.status_updated_at) || b.id - a.id,
    });
  });

  // Needs no sign-in: the token in the address gives access.
  app.post(`${webhookPath}/:account{[0-9]+}/:token`, async (c) => {
    // A caller may send no body at all. That counts as an empty object, whereas parsing it as JSON
    // would fail.
    const payload = (await c.req.text()) ? await body(c, z.json()) : {};
    const started = receiveWebhook(c.var, Number(c.req.param('account')), c.req.param('token'), payload);
    return started ? c.json({}) : fail(404, 'No running workflow has this address.');
  });
}
