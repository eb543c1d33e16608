/** An automation of one trigger and its actions. */
export interface Workflow {
  id: number;
  name: string;
  description: string;
  tags: string[];
  /** Null while it runs. */
  paused_at: string | null;
}

interface TemplateStep {
  name: string;
  description: string;
  icon_url: string;
}

/** A ready workflow that can be copied into the account. */
export interface WorkflowTemplate {
  id: number;
  name: string;
  description: string;
  trigger: TemplateStep;
  workflow_template_actions: { action: TemplateStep }[];
}
