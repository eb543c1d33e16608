import { kind } from '../store.ts';

/** An automation of the account. The functions in `workflows/` change it. */
export interface Workflow {
  name: string;
  description: string;
  tags: string[];
  paused_at: string | null;
  /** The version that was saved last. `published_version_id` is the one that runs. */
  latest_version_id?: number;
  published_version_id?: number;
  /** The highest step id so far. Ids are not reused, so a removed step's placeholder never means another step. */
  last_step_id?: number;
}

export const workflows = kind<Workflow>('workflow');

export type InputValues = Record<string, unknown>;

export interface Step {
  step_id: number;
  /** The step's entry in the catalogue. */
  type_id: number;
  name: string;
  description: string;
  input_values: InputValues;
}

/** A workflow after one save. It never changes, except for people's e-mail addresses. */
export interface WorkflowVersion {
  workflow_id: number;
  trigger: Step;
  actions: Step[];
}

export const workflowVersions = kind<WorkflowVersion>('workflow-version');

export interface ActionRun {
  action_name: string;
  action_icon_url: string;
  /** The inputs, with all placeholders filled in. */
  input_values: InputValues;
  error: { message: string } | null;
}

export interface WorkflowRun {
  workflow_id: number;
  version_id: number;
  /** The property where the event happened. */
  address_id: number | null;
  /** The stay that has started the run. */
  reservation_id?: number | undefined;
  workflow_name: string;
  /** "stopped" if a condition was not met. */
  status: 'completed' | 'stopped' | 'failed';
  status_updated_at: string;
  trigger_name: string;
  trigger_icon_url: string;
  trigger_outputs: unknown;
  workflow_version_action_runs: ActionRun[];
}

export const workflowRuns = kind<WorkflowRun>('workflow-run');
