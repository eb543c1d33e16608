import { DateTime } from 'luxon';
import { Failure, type BackEnd } from '../http.ts';
import { addresses } from '../records/address.ts';
import { notify } from '../records/notification.ts';
import {
  workflowRuns,
  workflows,
  type ActionRun,
  type InputValues,
  type Step,
  type Workflow,
  type WorkflowRun,
  type WorkflowVersion,
} from '../records/workflow.ts';
import type { Store, Stored } from '../store.ts';
import { actions, hiddenInput } from './actions.ts';
import { conditionHolds, fillCondition } from './conditions.ts';
import { perform, type Perform } from './performing.ts';
import { iconOf, type Input, type StepType } from './step-type.ts';
import { fillIn, isEmpty, type Outputs } from './texts.ts';
import { actionType, publishedVersion, triggerType } from './versions.ts';

export interface Running {
  account: number;
  workflow: Stored<Workflow>;
  version: Stored<WorkflowVersion>;
}

/** The event that starts a run. */
export interface Occasion {
  /** What the trigger hands on to the actions. */
  outputs: unknown;
  address_id?: number | null;
  reservation_id?: number;
  /** By default now. */
  at?: DateTime;
}

/** The account's active workflows with this trigger. */
export const runningWorkflows = (store: Store, account: number, trigger: StepType): Running[] =>
  store.list(workflows, account).flatMap((workflow) => {
    const version = workflow.paused_at ? undefined : publishedVersion(store, account, workflow);
    return version?.trigger.type_id === trigger.id ? [{ account, workflow, version }] : [];
  });

let isRunning = false;

/** Whether a workflow is running at this moment. A run never waits for anything, so there is at most one. */
export const isWorkflowAtWork = (): boolean => isRunning;

/**
 * Carries out the actions in order, until a condition is not met or an action fails, and records the run. Never throws
 * for a failed action.
 */
export function run(
  backEnd: BackEnd,
  { account, workflow, version }: Running,
  { outputs: trigger_outputs, address_id = null, reservation_id, at = DateTime.utc() }: Occasion,
  act: Perform = perform,
): Stored<WorkflowRun> {
  const { store } = backEnd;
  const property = address_id ? store.get(addresses, account, address_id) : undefined;
  const now = property ? at.setZone(property.timezone) : at;
  const outputs = new Map([[version.trigger.step_id, trigger_outputs]]);
  const actionRuns: ActionRun[] = [];
  let status: WorkflowRun['status'] = 'completed';

  for (const step of version.actions) {
    const type = actionType(step.type_id);
    const entry: ActionRun = {
      action_name: step.name,
      action_icon_url: iconOf(type),
      input_values: {},
      error: null,
    };
    actionRuns.push(entry);
    isRunning = true;
    try {
      const values = (entry.input_values = filledInputs(step, type, outputs));
      if (type !== actions.condition) {
        const context = { backEnd, account, workflow, address_id, now };
        // If an action fails, nothing of it is kept.
        const output = store.transaction(() => act(type, values, context));
        outputs.set(step.step_id, output);
      } else if (!conditionHolds(values['filter_groups'], now)) {
        status = 'stopped';
      }
    } catch (error) {
      if (!(error instanceof Failure)) console.error(error);
      entry.error = { message: error instanceof Failure ? error.message : 'Something went wrong.' };
      status = 'failed';
    } finally {
      isRunning = false;
    }
    if (status !== 'completed') break;
  }

  if (status === 'failed' && !hasFailedBefore(store, account, version)) {
    notify(backEnd, account, {
      address_id: null,
      created_at: at.toJSDate().toISOString(),
      template_key: 'customer.workflow_failed',
      title: `Your workflow "${workflow.name}" has failed: ${actionRuns.at(-1)?.error?.message}`,
      page_data: { name: 'workflow_page', data: { workflow_id: workflow.id } },
    });
  }
  return store.create(workflowRuns, account, {
    workflow_id: workflow.id,
    version_id: version.id,
    address_id,
    reservation_id,
    workflow_name: workflow.name,
    status,
    status_updated_at: at.toJSDate().toISOString(),
    trigger_name: version.trigger.name,
    trigger_icon_url: iconOf(triggerType(version.trigger.type_id)),
    trigger_outputs,
    workflow_version_action_runs: actionRuns,
  });
}

/**
 * Whether this version's last run that got past its conditions has failed. If a version keeps failing, the account is
 * told only once.
 */
const hasFailedBefore = (store: Store, account: number, { id }: { id: number }): boolean =>
  store
    .list(workflowRuns, account)
    .findLast(({ version_id, status }) => version_id === id && status !== 'stopped')?.status === 'failed';

const filledInputs = ({ input_values }: Step, { inputs }: StepType, outputs: Outputs): InputValues =>
  Object.fromEntries(
    inputs
      .filter(({ key }) => !isEmpty(input_values[key]) && input_values[key] !== hiddenInput)
      .map((input) => [input.key, filled(input, input_values[input.key], outputs)]),
  );

/** Fills in an input's placeholders. In an address or JSON, escapes the values to protect its structure. */
function filled({ key, form, type }: Input, value: unknown, outputs: Outputs): unknown {
  if (form === 'filter') return fillCondition(value, outputs);
  if (typeof value !== 'string') return value;
  if (type === 'json') return fillIn(value, outputs, (text) => JSON.stringify(text).slice(1, -1));
  return key === 'url' ? fillIn(value, outputs, encodeURIComponent) : fillIn(value, outputs);
}
