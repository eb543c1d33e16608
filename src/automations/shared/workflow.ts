import type { InputValues } from '../workflow-catalogue';

/** An automation with a trigger and actions. */
export interface Workflow {
  id: number;
  name: string;
  description: string;
  tags: string[];
  /** Null while the workflow is switched on. */
  paused_at: string | null;
  /** The version that runs. Only some reads include the versions. */
  published_version?: WorkflowVersion | null;
  /** The version that was saved last. */
  draft_version?: WorkflowVersion | null;
  latest_run?: WorkflowVersionRun | null;
}

export type WorkflowFields = Pick<Workflow, 'name' | 'description' | 'tags'>;

export interface WorkflowVersion {
  /** Later versions have larger ids. */
  id: number;
  workflow_version_trigger: WorkflowVersionTrigger;
  workflow_version_actions: WorkflowVersionAction[];
}

export interface WorkflowStep {
  /** Identifies the step within its workflow, in all versions. Its placeholders begin with this id. */
  step_id: number;
  name: string;
  icon_url: string;
  input_values: InputValues;
  output_variables: OutputVariable[];
}

export interface WorkflowVersionTrigger extends WorkflowStep {
  trigger_id: number;
}

export interface WorkflowVersionAction extends WorkflowStep {
  action_id: number;
  description: string;
}

/** A value that a step offers to the steps after it. */
export interface OutputVariable {
  /** The placeholder, such as "{{12.reservation.guest_name}}". */
  key: string;
  title: string;
  /** Shown instead of `title`. */
  plain_title?: string | null;
  example: string | number | boolean | null;
  description?: string | null;
}

/** What the editor saves. A step without `step_id` gets a new one. */
export interface WorkflowVersionDraft {
  workflow_id: number;
  trigger_data: {
    id: number;
    name: string;
    description: string;
    input_values?: InputValues;
    step_id?: number;
  };
  actions_data: WorkflowDraftAction[] | null;
}

export interface WorkflowDraftAction {
  id: number;
  name: string;
  description: string;
  key: string;
  input_values: InputValues;
  step_id?: number;
  formId: string;
  icon_url?: string;
}

export interface WorkflowVersionRun {
  id: number;
  /** The property where the trigger happened, if there is one. */
  address_id: number | null;
  workflow_name: string;
  /** "failed", or another word for a run that has not failed. */
  status: string;
  status_updated_at: string;
  trigger_name: string;
  trigger_icon_url: string;
  trigger_outputs: unknown;
  workflow_version_action_runs: WorkflowActionRun[];
}

export interface WorkflowActionRun {
  action_name: string;
  action_icon_url: string;
  input_values: InputValues | null;
  error: { message: string } | null;
}

export interface WorkflowUsageSummary {
  /** The counts for each ISO date. */
  breakdown_by_days: Record<
    string,
    { run_count: number; action_run_data: Record<'automation' | 'concierge', { count: number }> }
  >;
}

interface TemplateStep {
  name: string;
  description: string;
  icon_url: string;
}

/** A ready-made workflow that can be copied into the account. */
export interface WorkflowTemplate {
  id: number;
  name: string;
  description: string;
  trigger: TemplateStep;
  workflow_template_actions: { action: TemplateStep }[];
}
