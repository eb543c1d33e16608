import type {
  OutputVariable,
  Workflow as ShownWorkflow,
  WorkflowVersion as ShownVersion,
  WorkflowStep,
  WorkflowTemplate,
  WorkflowVersionRun,
} from '../../src/automations/shared/workflow.ts';
import type { WorkflowActionType, WorkflowStepInputData } from '../../src/automations/workflow-catalogue.ts';
import type { InputValues, Step, Workflow, WorkflowRun, WorkflowVersion } from '../records/workflow.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';
import { iconOf, type Chosen, type StepType } from './step-type.ts';
import type { Template } from './templates.ts';
import { actionType, triggerType } from './versions.ts';

export function showWorkflow({ id, name, description, tags, paused_at }: Stored<Workflow>): ShownWorkflow {
  return { id, name, description, tags, paused_at };
}

function showValues(values: InputValues, { inputs }: StepType, session: Session): InputValues {
  const shown = { ...values };
  for (const { key, forMembers } of session.user.role === 'member' ? inputs : []) {
    if (forMembers && key in values) shown[key] = forMembers(values[key], session);
  }
  return shown;
}

const showStep = ({ step_id, name, input_values }: Step, type: StepType, session: Session): WorkflowStep => ({
  step_id,
  name,
  icon_url: iconOf(type),
  input_values: showValues(input_values, type, session),
  output_variables: (type.outputs?.(input_values) ?? []).map(
    ({ path, title, example, description }): OutputVariable => ({
      key: `{{${step_id}.${path}}}`,
      title: `Event.${path}`,
      plain_title: title,
      example,
      description,
    }),
  ),
});

export const showVersion = (
  { id, trigger, actions }: Stored<WorkflowVersion>,
  session: Session,
): ShownVersion => ({
  id,
  workflow_version_trigger: {
    trigger_id: trigger.type_id,
    ...showStep(trigger, triggerType(trigger.type_id), session),
  },
  workflow_version_actions: actions.map((action) => ({
    action_id: action.type_id,
    description: action.description,
    ...showStep(action, actionType(action.type_id), session),
  })),
});

export const showRun = ({
  workflow_id: _workflow,
  version_id: _version,
  reservation_id: _reservation,
  ...run
}: Stored<WorkflowRun>): WorkflowVersionRun => run;

const summaryOf = (type: StepType) => ({
  name: type.name,
  description: type.description,
  icon_url: iconOf(type),
});

export const showType = (type: StepType): WorkflowActionType => ({
  id: type.id,
  key: type.key,
  ...summaryOf(type),
  category: type.category,
  coming_soon: type.coming_soon ?? false,
  inputs: type.inputs.map(({ key, label, form, type = 'string', required = false }) => ({
    key,
    type,
    required,
    form: { label, type: form },
  })),
});

export const showInputData = (
  { inputs }: StepType,
  session: Session,
  chosen: Chosen,
): WorkflowStepInputData[] =>
  inputs.map((input) => ({
    input_key: input.key,
    input_options: input.options?.(session, chosen) ?? [],
    input_default_value: input.default?.(session, chosen) ?? '',
    input_hint: input.hint ?? '',
  }));

export const showTemplate = ({ id, name, description, trigger, actions }: Template): WorkflowTemplate => ({
  id,
  name,
  description,
  trigger: summaryOf(triggerType(trigger.id)),
  workflow_template_actions: actions.map(({ id }) => ({ action: summaryOf(actionType(id)) })),
});
