import type { IssueReportActivity } from '../../src/models/issue-report.ts';
import { now } from '../clock.ts';
import { closePlan, reopenPlan } from '../concierge/action-plans.ts';
import type { BackEnd } from '../http.ts';
import { recordUpkeep } from '../inventory/upkeep.ts';
import { customFieldKind } from '../records/custom-field.ts';
import {
  isOpen,
  issueReportActivities,
  issueReportAttachments,
  issueReportPhotos,
  issueReports,
  typeNamed,
  type IssueReport,
} from '../records/issue-report.ts';
import { upkeep } from '../records/item.ts';
import { answeredSuggestions } from '../records/maintenance-plan.ts';
import { merge, type Change, type Kind, type Store, type Stored } from '../store.ts';
import { announce } from '../webhooks/announce.ts';
import { addActivity, nameOf, type Actor } from './activities.ts';
import { lastPlace, makeRoom } from './columns.ts';

/** The fields whose changes appear in the feed. */
const told = [
  'title',
  'description',
  'address_id',
  'status',
  'urgency',
  'issue_report_type_id',
  'due_date',
  'assigned_to_concierge',
  'archived_at',
] as const satisfies (keyof IssueReport)[];

type Fields = Change<Pick<IssueReport, Exclude<(typeof told)[number], 'archived_at'> | 'custom_fields'>>;

export type NewTask = Fields & Pick<IssueReport, 'address_id' | 'maintenance_plan_id'>;
export type TaskChange = Fields & {
  archived?: boolean | undefined;
  display_order?: number | null | undefined;
};

/** Adds a task at the end of its column. */
export function addTask(
  backEnd: BackEnd,
  account: number,
  wanted: NewTask,
  actor: Actor,
): Stored<IssueReport> {
  const { store } = backEnd;
  const { status = 'reported' } = wanted;
  const { by } = actor;
  return store.transaction(() => {
    const plain: IssueReport = {
      address_id: wanted.address_id,
      title: null,
      description: null,
      status,
      urgency: 'normal',
      issue_report_type_id: typeNamed('other'),
      due_date: null,
      display_order: lastPlace(store, account, status),
      created_at: now(),
      resolved_at: status === 'done' ? now() : null,
      archived_at: null,
      reporter_id: typeof by === 'string' ? null : by.id,
      reporter_name: nameOf(actor),
      assigned_to_concierge: false,
      custom_fields: {},
    };
    const task = store.create(issueReports, account, merge(plain, wanted));
    announce(backEnd, account, 'task.created', task);
    return task;
  });
}

/** Changes a task. If it enters a column without a given place, it goes last. The feed omits mere changes of place. */
export function changeTask(
  backEnd: BackEnd,
  account: number,
  before: Stored<IssueReport>,
  { archived, display_order: order, ...fields }: TaskChange,
  actor: Actor,
): Stored<IssueReport> {
  const { store } = backEnd;
  const task = { ...merge<IssueReport>(before, fields), id: before.id };
  const { status } = task;
  if (archived !== undefined) task.archived_at = archived ? (before.archived_at ?? now()) : null;
  task.resolved_at = status === 'done' ? (before.resolved_at ?? now()) : null;

  return store.transaction(() => {
    const joinsColumn = status !== before.status || before.archived_at !== null;
    if (!task.archived_at && (order !== undefined || joinsColumn)) {
      task.display_order = makeRoom(store, account, before, { status, order: order ?? null });
    }
    store.update(issueReports, account, task.id, task);
    if (task.resolved_at && !before.resolved_at) completeUpkeep(store, account, task);
    const isUnticked = before.assigned_to_concierge && !task.assigned_to_concierge;
    // Closes the steps of a closed task even if the concierge never got the task: the connection may have broken after
    // the steps were saved.
    if (isUnticked || (isOpen(before) && !isOpen(task))) closePlan(store, account, task);
    else if (isConcierges(task) && !isConcierges(before)) reopenPlan(store, account, task);

    const changes = [
      ...told.map((field): Difference => [field, before[field], task[field]]),
      ...customDifferences(store, account, before, task),
    ].filter(([, old, value]) => old !== value);
    if (!changes.length) return task;
    const data = {
      old_params: Object.fromEntries(changes.map(([name, old]) => [name, old])),
      new_params: Object.fromEntries(changes.map(([name, , value]) => [name, value])),
    } satisfies IssueReportActivity['data'];
    addActivity(store, account, { issue_report_id: task.id, activity_type: 'update', data }, actor);
    announce(backEnd, account, 'task.updated', task);
    return task;
  });
}

const isConcierges = (task: IssueReport) => task.assigned_to_concierge && isOpen(task);

/**
 * Records the suggested maintenance of an asset as done once its task is completed. Without a plan, the maintenance is
 * suggested again when it is next due. With a plan, the next task comes from the plan.
 */
function completeUpkeep(store: Store, account: number, task: Stored<IssueReport>): void {
  const answered = store
    .list(answeredSuggestions, account)
    .find(({ issue_report_id, maintenance_plan_id }) =>
      maintenance_plan_id
        ? maintenance_plan_id === task.maintenance_plan_id && issue_report_id !== task.id
        : issue_report_id === task.id,
    );
  const due = answered && store.get(upkeep, account, answered.upkeep_id);
  if (!due) return;
  recordUpkeep(store, account, due, { status: 'completed', maintained_at: now() });
  if (!answered.maintenance_plan_id) store.remove(answeredSuggestions, account, answered.id);
  else store.update(answeredSuggestions, account, answered.id, { issue_report_id: task.id });
}

type Difference = [name: string, before: unknown, after: unknown];

/** The changes of custom fields, under the names that people know. */
function customDifferences(store: Store, account: number, before: IssueReport, after: IssueReport) {
  const fields = store.list(customFieldKind, account);
  return Object.entries(after.custom_fields).map(([key, value]): Difference => [
    fields.find(({ field_key }) => field_key === key)?.field_name ?? key,
    before.custom_fields[key] ?? null,
    value,
  ]);
}

const hangingOnTasks = [issueReportAttachments, issueReportPhotos, issueReportActivities] as Kind<{
  issue_report_id: number;
}>[];

export function removeTask(store: Store, account: number, task: { id: number }): void {
  store.transaction(() => {
    closePlan(store, account, task);
    for (const kind of hangingOnTasks) {
      for (const { id, issue_report_id } of store.list(kind, account)) {
        if (issue_report_id === task.id) store.remove(kind, account, id);
      }
    }
    store.remove(issueReports, account, task.id);
  });
}
