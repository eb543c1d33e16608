import { DateTime } from 'luxon';
import type { BackEnd } from '../http.ts';
import { showMessage } from '../inbox/views.ts';
import { clockText } from '../jobs/times.ts';
import { fullName } from '../records/account.ts';
import { addresses, propertyName } from '../records/address.ts';
import { issueReportTypes, labelOf, type IssueReport } from '../records/issue-report.ts';
import { quotedPrice, sharesOf } from '../records/job-pro.ts';
import type { Job } from '../records/job.ts';
import type { Message } from '../records/message.ts';
import { dollars } from '../records/price.ts';
import { findPro } from '../records/pro.ts';
import { departureOf, reservations, type Reservation } from '../records/reservation.ts';
import { findService } from '../records/service.ts';
import type { EventKey } from '../records/webhook.ts';
import { workflowRuns, type InputValues, type WorkflowRun } from '../records/workflow.ts';
import { localMinute } from '../stays/turnovers.ts';
import type { Store, Stored } from '../store.ts';
import { isWorkflowAtWork, run, runningWorkflows, type Occasion } from './running.ts';
import type { StepType } from './step-type.ts';
import { asText, isEmpty } from './texts.ts';
import { triggers } from './triggers.ts';

interface Happening extends Occasion {
  /** Whether the event passes the filters of a workflow's trigger. */
  passes: (filters: InputValues, workflow: { id: number }) => boolean;
}

/** An empty filter accepts everything. */
const allows = (filter: unknown, value: unknown): boolean =>
  isEmpty(filter) || [filter].flat().map(asText).includes(asText(value));

/** `filtered` has the values for the trigger's other filters, by their keys. */
function atProperty(
  store: Store,
  account: number,
  address_id: number | null,
  outputs: object,
  filtered: InputValues = {},
): Happening {
  const found = address_id ? store.get(addresses, account, address_id) : undefined;
  const property = found && {
    name: propertyName(found),
    address: [found.address1, found.address2, found.city].filter(Boolean).join(', '),
  };
  return {
    address_id,
    outputs: { ...outputs, property },
    passes: (filters) =>
      Object.entries({ address_ids: address_id, ...filtered }).every(([key, value]) =>
        allows(filters[key], value),
      ),
  };
}

type Stay = Pick<
  Reservation,
  | 'address_id'
  | 'check_in_date'
  | 'check_out_date'
  | 'total_guests'
  | 'source_type_name'
  | 'source_data'
  | 'external_id'
>;

export const ofStay = (store: Store, account: number, stay: Stay): Happening =>
  atProperty(store, account, stay.address_id, {
    reservation: {
      guest_name: stay.source_data?.['guest_name'] ?? null,
      guest_count: stay.total_guests,
      check_in_date: stay.check_in_date,
      check_out_date: stay.check_out_date,
      source: stay.source_type_name,
      code: stay.external_id,
    },
  });

/** A workflow acts only once for a stay, even if several calendars report it, and never for guests who have left. */
function ofNewStay(store: Store, account: number, stay: Stored<Reservation>): Happening {
  const { passes, ...happening } = ofStay(store, account, stay);
  const zone = store.get(addresses, account, stay.address_id)?.timezone ?? 'UTC';
  const isOver = departureOf(stay) <= localMinute(DateTime.now().setZone(zone));
  const toldBefore = store
    .where(reservations, account, 'address_id', stay.address_id)
    .filter(({ status, source_id }) => status === 'active' && source_id !== stay.source_id)
    .filter(({ check_in_date }) => check_in_date === stay.check_in_date)
    .filter(({ check_out_date }) => check_out_date === stay.check_out_date)
    .map(({ id }) => id);
  const hasSeenTo = (workflow: { id: number }) =>
    toldBefore.length > 0 &&
    store
      .list(workflowRuns, account)
      .some(
        (run) =>
          run.workflow_id === workflow.id && toldBefore.includes(run.reservation_id ?? 0) && hasActed(run),
      );
  return {
    ...happening,
    reservation_id: stay.id,
    passes: (filters, workflow) => !isOver && passes(filters, workflow) && !hasSeenTo(workflow),
  };
}

/** Whether the run has done something. Conditions alone do nothing. */
const hasActed = ({ workflow_version_action_runs: steps }: WorkflowRun): boolean =>
  steps.some(({ error, input_values }) => !error && !('filter_groups' in input_values));

function ofJob(store: Store, account: number, job: Stored<Job>): Happening {
  const service = findService(job.service_type_key);
  const price = quotedPrice(store, account, job);
  const pros = sharesOf(store, account, job).flatMap(
    (share) => findPro(store, account, share.homekeeper_id) ?? [],
  );
  const outputs = {
    service: service.name,
    date: job.date,
    start_time: clockText(job.start_time),
    pro_name: pros.map(({ name }) => name).join(', '),
    price: price === null ? null : dollars(price),
  };
  const filtered = { service_category_ids: service.category.id, service_type_key: service.key };
  return atProperty(store, account, job.address_id, { job: outputs }, filtered);
}

function ofTask(store: Store, account: number, task: IssueReport): Happening {
  const { address_id, issue_report_type_id, assigned_to_concierge } = task;
  const type = labelOf(issueReportTypes.find(({ id }) => id === issue_report_type_id)?.name ?? '');
  const issue = {
    title: task.title ?? task.description ?? type,
    description: task.description,
    type,
    urgency: labelOf(task.urgency),
    reporter: task.reporter_name,
  };
  return atProperty(store, account, address_id, { issue }, { issue_report_type_id, assigned_to_concierge });
}

function ofMessage(
  _store: Store,
  _account: number,
  message: Stored<Message> & { address_id: number | null },
  address: string,
): Happening {
  const { address_id, from_member } = message;
  const { text, files } = showMessage(message, address).content;
  return {
    address_id,
    outputs: {
      message: { sender: fullName(from_member), text: [text, ...files].filter(Boolean).join('\n') },
    },
    passes: ({ contains }) => text.toLowerCase().includes(asText(contains).trim().toLowerCase()),
  };
}

/** The trigger for each event, and how to read the announced record. `address` is the address of this server. */
const listened: Partial<
  Record<EventKey, [StepType, (store: Store, account: number, data: never, address: string) => Happening]>
> = {
  'reservation.created': [triggers.reservationCreated, ofNewStay],
  'booking.scheduled': [triggers.jobScheduled, ofJob],
  'booking.completed': [triggers.jobCompleted, ofJob],
  'task.created': [triggers.issueReported, ofTask],
  'message.received': [triggers.messageReceived, ofMessage],
};

/** Runs the workflows that wait for an event. Their actions start no workflows, so there are no endless loops. */
export function startWorkflows(
  backEnd: BackEnd & { address: string },
  account: number,
  event: EventKey,
  data: object,
): void {
  const listener = listened[event];
  if (!listener || isWorkflowAtWork()) return;
  const [trigger, read] = listener;
  let happening: Happening | undefined;
  for (const running of runningWorkflows(backEnd.store, account, trigger)) {
    happening ??= read(backEnd.store, account, data as never, backEnd.address);
    if (happening.passes(running.version.trigger.input_values, running.workflow))
      run(backEnd, running, happening);
  }
}
