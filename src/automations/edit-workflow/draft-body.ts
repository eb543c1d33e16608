/*
 * Builds the data for saving a draft version from the steps being edited. Fixed details come from
 * a step's `start`, input values from its current `values()`, and actions given as null stay null.
 */
import type { WorkflowDraftAction, WorkflowVersionDraft } from '../shared/workflow';
import type { DraftStep } from './draft-step';

export function draftBody(
  workflowId: number,
  trigger: DraftStep,
  actions: readonly DraftStep[] | null,
): WorkflowVersionDraft {
  const { typeId: id, name, description } = trigger.start;
  const input_values = trigger.values();
  return {
    workflow_id: workflowId,
    trigger_data: {
      id,
      name,
      description,
      ...(Object.keys(input_values).length > 0 && { input_values }),
      ...stepIdOf(trigger),
    },
    actions_data: actions?.map(actionData) ?? null,
  };
}

export function actionData(step: DraftStep): WorkflowDraftAction {
  const { typeId: id, type, name, description, iconUrl } = step.start;
  return {
    formId: step.formId,
    id,
    name,
    description,
    key: type?.key ?? '',
    input_values: step.values(),
    ...(iconUrl && { icon_url: step.icon }),
    ...stepIdOf(step),
  };
}

function stepIdOf({ stepId }: DraftStep) {
  // Leaves the property out while there is no id: step 12 adds `step_id: 12`, a new step adds
  // nothing.
  return stepId === undefined ? {} : { step_id: stepId };
}
