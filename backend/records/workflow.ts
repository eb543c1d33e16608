import { kind } from '../store.ts';

/** An automation of the account. The functions in `workflows/` change it. */
export interface Workflow {
  name: string;
  description: string;
  tags: string[];
  paused_at: string | null;
  /** The version that was saved last, and the one that runs. */
  latest_version_id?: number;
  published_version_id?: number;
  /** No step id is given out twice: a placeholder of a removed step must not come to mean another. */
  last_step_id?: number;
}

export const workflows = kind<Workflow>('workflow');

export type InputValues = Record<string, unknown>;

export interface Step {
  step_id: number;
  /** Its entry of the catalogue. */
  type_id: number;
  name: string;
  description: string;
  input_values: InputValues;
}

/** What one save has left. Only the addresses in it change, with the people of the account. */
export interface WorkflowVersion {
  workflow_id: number;
  trigger: Step;
  actions: Step[];
}

export const workflowVersions = kind<WorkflowVersion>('workflow-version');

export interface ActionRun {
  action_name: string;
  action_icon_url: string;
  /** With the placeholders filled in. */
  input_values: InputValues;
  error: { message: string } | null;
}

export interface WorkflowRun {
  workflow_id: number;
  version_id: number;
  /** The property where it happened. */
  address_id: number | null;
  /** The stay that has set it off. */
  reservation_id?: number | undefined;
  workflow_name: string;
  /** "stopped": a condition did not hold. */
  status: 'completed' | 'stopped' | 'failed';
  status_updated_at: string;
  trigger_name: string;
  trigger_icon_url: string;
  trigger_outputs: unknown;
  workflow_version_action_runs: ActionRun[];
}

export const workflowRuns = kind<WorkflowRun>('workflow-run');
