import { now } from '../clock.ts';
import { fail } from '../http.ts';
import { noCard } from '../money/charging.ts';
import { cardsOf } from '../records/payment-method.ts';
import {
  workflowRuns,
  workflows,
  workflowVersions,
  type InputValues,
  type Step,
  type Workflow,
  type WorkflowVersion,
} from '../records/workflow.ts';
import type { Store, Stored } from '../store.ts';
import { actionTypes } from './actions.ts';
import type { StepType } from './step-type.ts';
import { isEmpty, placeholders, plainText } from './texts.ts';
import { triggers, triggerTypes } from './triggers.ts';

export interface DraftStep {
  /** The id of the step's type. */
  id: number;
  step_id?: number | null | undefined;
  name?: string | null | undefined;
  description?: string | null | undefined;
  input_values?: InputValues | null | undefined;
}

export interface Draft {
  trigger: DraftStep;
  actions: DraftStep[];
}

const typeIn = (types: StepType[], id: number, what: string): StepType =>
  types.find((type) => type.id === id && !type.coming_soon) ?? fail(422, `This ${what} is not available.`);

export const triggerType = (id: number): StepType => typeIn(triggerTypes, id, 'trigger');
export const actionType = (id: number): StepType => typeIn(actionTypes, id, 'action');

/** A new workflow is paused until somebody publishes and starts it. */
export const createWorkflow = (
  store: Store,
  account: number,
  fields: Pick<Workflow, 'name'> & Partial<Workflow>,
): Stored<Workflow> =>
  store.create(workflows, account, {
    description: '',
    tags: [],
    paused_at: now(),
    ...fields,
  });

/** Saves a new version, even if it is incomplete. Steps keep their ids. */
export function saveDraft(
  store: Store,
  account: number,
  workflow: { id: number },
  { trigger, actions }: Draft,
): Stored<WorkflowVersion> {
  const given = [trigger, ...actions].flatMap(({ step_id }) => step_id ?? []);
  if (new Set(given).size < given.length) fail(422, 'Two steps have the same id.');

  return store.transaction(() => {
    let last_step_id = Math.max(store.get(workflows, account, workflow.id)?.last_step_id ?? 0, ...given);
    const stepOf = (step: DraftStep, type: StepType): Step => ({
      step_id: step.step_id ?? ++last_step_id,
      type_id: type.id,
      name: step.name || type.name,
      description: step.description || type.description,
      input_values: step.input_values ?? {},
    });
    const version = store.create(workflowVersions, account, {
      workflow_id: workflow.id,
      trigger: stepOf(trigger, triggerType(trigger.id)),
      actions: actions.map((action) => stepOf(action, actionType(action.id))),
    });
    store.update(workflows, account, workflow.id, { latest_version_id: version.id, last_step_id });
    return version;
  });
}

function checkInputs({ name, input_values }: Step, { inputs }: StepType): void {
  for (const { key, label, required, accepts } of inputs) {
    const value = input_values[key];
    if (isEmpty(value)) {
      if (required) fail(422, `Please fill in "${label}" of "${name}".`);
    } else if (accepts && !accepts(value)) {
      fail(422, `"${label}" of "${name}" is incomplete or not valid.`);
    }
  }
}

/** Refuses placeholders whose step was changed, moved or deleted: they would leave gaps in texts for people. */
function checkPlaceholders({ trigger, actions }: WorkflowVersion): void {
  const earlier: [Step, StepType][] = [[trigger, triggerType(trigger.type_id)]];
  for (const action of actions) {
    const type = actionType(action.type_id);
    for (const { key, label } of type.inputs) {
      for (const [placeholder, id, path] of plainText(action.input_values[key]).matchAll(placeholders)) {
        const isGiven = earlier.some(
          ([step, type]) => step.step_id === Number(id) && gives(step, type, path),
        );
        if (!isGiven)
          fail(422, `${placeholder} in "${label}" of "${action.name}" has no value. Please replace it.`);
      }
    }
    earlier.push([action, type]);
  }
}

/** Whether a step provides this output. A webhook may receive more than its example shows. */
const gives = ({ input_values }: Step, type: StepType, path = ''): boolean =>
  type === triggers.inboundWebhook || !!type.outputs?.(input_values).some((output) => output.path === path);

/** Makes this version the one that runs. A paused workflow stays paused. */
export function publish(store: Store, account: number, version: Stored<WorkflowVersion>): void {
  if (!version.actions.length) fail(422, 'Please add an action to this workflow before publishing.');
  checkInputs(version.trigger, triggerType(version.trigger.type_id));
  for (const action of version.actions) checkInputs(action, actionType(action.type_id));
  checkPlaceholders(version);
  store.update(workflows, account, version.workflow_id, { published_version_id: version.id });
}

export function start(store: Store, account: number, workflow: Stored<Workflow>): void {
  const version =
    publishedVersion(store, account, workflow) ?? fail(422, 'Please publish this workflow first.');
  // Checks the actions again: people who get their mails may have left the account since the publishing.
  for (const action of version.actions) checkInputs(action, actionType(action.type_id));
  if (!cardsOf(store, account).length) noCard();
  store.update(workflows, account, workflow.id, { paused_at: null });
}

export const publishedVersion = (store: Store, account: number, { published_version_id: id }: Workflow) =>
  id ? store.get(workflowVersions, account, id) : undefined;

/** The last saved version, unless it is published. */
export const draftVersion = (store: Store, account: number, workflow: Workflow) =>
  workflow.latest_version_id && workflow.latest_version_id !== workflow.published_version_id
    ? store.get(workflowVersions, account, workflow.latest_version_id)
    : undefined;

/** Deletes a workflow with its versions and runs. */
export function removeWorkflow(store: Store, account: number, workflow: number): void {
  store.transaction(() => {
    for (const { id, workflow_id } of store.list(workflowVersions, account)) {
      if (workflow_id === workflow) store.remove(workflowVersions, account, id);
    }
    for (const { id, workflow_id } of store.list(workflowRuns, account)) {
      if (workflow_id === workflow) store.remove(workflowRuns, account, id);
    }
    store.remove(workflows, account, workflow);
  });
}
