import { Injectable, inject } from '@angular/core';
import type { Workflow, WorkflowVersionAction, WorkflowVersionTrigger } from '../shared/workflow';
import { type ChosenValues, WorkflowsProvider } from '../shared/workflows-provider';
import { chosenEntityOf, dataOf, ENTITY_KEY, isTriggerChoice } from '../step-inputs';
import { cleanOutputs } from '../step-outputs';
import type { WorkflowActionType, WorkflowStepInputData, WorkflowTriggerType } from '../workflow-catalogue';
import { versionToEdit } from '../workflow-versions';
import { DraftStep } from './draft-step';

export const RECEIVER_KEY = 'receiver_type';

export interface StoredWorkflow {
  workflow: Workflow;
  trigger: DraftStep | null;
  actions: DraftStep[];
}

/** The input data after a choice. Hints, defaults and entity types come from the answer; all other options stay. */
export function withAnswer(
  first: readonly WorkflowStepInputData[],
  answer: readonly WorkflowStepInputData[],
): WorkflowStepInputData[] {
  const answered = answer.map((data) => {
    const options = data.input_key === ENTITY_KEY ? undefined : dataOf(first, data.input_key)?.input_options;
    return { ...data, input_options: options ?? data.input_options };
  });
  return [...answered, ...first.filter(({ input_key }) => !dataOf(answer, input_key))];
}

/** Reads a workflow anew, with everything needed to show its steps. */
@Injectable({ providedIn: 'root' })
export class WorkflowReader {
  private readonly workflows = inject(WorkflowsProvider);

  async read(workflowId: number): Promise<StoredWorkflow> {
    const [workflow, triggerTypes, actionTypes] = await Promise.all([
      this.workflows.getWorkflowWithVersions(workflowId),
      this.workflows.getWorkflowTriggerTypes(),
      this.workflows.getWorkflowActionTypes(),
    ]);
    const version = versionToEdit(workflow);
    const [trigger, actions] = await Promise.all([
      version?.workflow_version_trigger
        ? this.triggerOf(version.workflow_version_trigger, triggerTypes)
        : null,
      Promise.all(
        (version?.workflow_version_actions ?? []).map((saved) => this.actionOf(saved, actionTypes)),
      ),
    ]);
    return { workflow, trigger, actions };
  }

  async triggerInputData(type: WorkflowTriggerType | undefined): Promise<WorkflowStepInputData[]> {
    return type?.inputs.some(isTriggerChoice) ? this.workflows.getInputData(type.id, 'Trigger') : [];
  }

  private async triggerOf(saved: WorkflowVersionTrigger, types: WorkflowTriggerType[]): Promise<DraftStep> {
    const type = types.find(({ id }) => id === saved.trigger_id);
    return new DraftStep({
      ...startOf(saved),
      typeId: saved.trigger_id,
      type,
      description: type?.description ?? '',
      inputData: await this.triggerInputData(type),
    });
  }

  private async actionOf(saved: WorkflowVersionAction, types: WorkflowActionType[]): Promise<DraftStep> {
    const type = types.find(({ id }) => id === saved.action_id);
    const start = startOf(saved);
    let inputData = type ? await this.workflows.getInputData(type.id, 'Action') : [];
    // Finds the receiver, which decides which inputs are hidden.
    const receiver = dataOf(inputData, RECEIVER_KEY) && (start.values as ChosenValues)[RECEIVER_KEY];
    const chosen =
      chosenEntityOf(start.values, inputData) ?? (receiver ? { [RECEIVER_KEY]: receiver } : null);
    if (chosen)
      inputData = withAnswer(inputData, await this.workflows.getInputData(saved.action_id, 'Action', chosen));
    return new DraftStep({
      ...start,
      typeId: saved.action_id,
      type,
      description: saved.description,
      inputData,
    });
  }
}

function startOf(saved: WorkflowVersionTrigger | WorkflowVersionAction) {
  return {
    name: saved.name,
    iconUrl: saved.icon_url,
    stepId: saved.step_id,
    values: { ...saved.input_values },
    outputs: cleanOutputs(saved.output_variables),
  };
}
