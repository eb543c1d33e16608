import { signal } from '@angular/core';
import { generateUniqueId } from '~/core/window/generate-unique-id';
import { filterGroupsOf, isCompleteCondition } from '../conditions';
import type { OutputVariable } from '../shared/workflow';
import { dataOf, isEmptyValue, isWithinBounds, operatorsOf, textOfValue } from '../step-inputs';
import {
  HIDDEN_INPUT,
  type InputValues,
  type WorkflowStepInput,
  type WorkflowStepInputData,
  type WorkflowTriggerType,
} from '../workflow-catalogue';

export interface StepStart {
  typeId: number;
  /** Missing for a saved step whose type is not in the catalogue. */
  type?: WorkflowTriggerType;
  name: string;
  description: string;
  /** Set only for a saved step. */
  iconUrl?: string;
  stepId?: number;
  values: InputValues;
  inputData: readonly WorkflowStepInputData[];
  outputs?: readonly OutputVariable[];
}

/** The trigger or an action of a draft. Its values have their stored form, including values that no field shows. */
export class DraftStep {
  readonly formId = generateUniqueId();
  /** Set from the first save on. */
  stepId?: number;
  readonly values;
  readonly inputData;
  /** Changes only if the outputs differ, so that a save with the same outputs redraws nothing. */
  readonly outputs;
  /** A choice that is shown, but becomes a value only after the dependent data are read. */
  readonly pendingChoice = signal<InputValues | null>(null);

  /** The inputs of a trigger that the person wants to use as filters, even if nothing is chosen for them yet. */
  readonly filters = new Set<string>();

  constructor(readonly start: Readonly<StepStart>) {
    this.stepId = start.stepId;
    this.values = signal(start.values);
    this.inputData = signal(start.inputData);
    this.outputs = signal(start.outputs ?? [], { equal: (a, b) => JSON.stringify(a) === JSON.stringify(b) });
  }

  get inputs(): readonly WorkflowStepInput[] {
    return this.start.type?.inputs ?? [];
  }

  get icon(): string | undefined {
    return this.start.type?.icon_url ?? this.start.iconUrl;
  }

  isHidden(key: string): boolean {
    return [this.values()[key], dataOf(this.inputData(), key)?.input_default_value].includes(HIDDEN_INPUT);
  }

  /** Whether a missing or invalid value keeps the workflow from being published. */
  lacks({ key, required, form }: WorkflowStepInput): boolean {
    // A filter without a choice would let everything through.
    if (this.filters.has(key) && isEmptyValue(this.values()[key])) return true;
    if (!required || this.isHidden(key)) return false;
    if (form.type !== 'filter') {
      const text = textOfValue(this.values()[key]).trim();
      return !text || !isWithinBounds(key, text);
    }
    return !isCompleteCondition(filterGroupsOf(this.values()), operatorsOf(this.inputData()));
  }
}

/** A card in the list of actions. It has no step until its type is chosen. */
export interface ActionCard {
  readonly id: string;
  readonly step: DraftStep | null;
}

export function cardOf(step: DraftStep | null): ActionCard {
  return { id: generateUniqueId(), step };
}

/** Whether an action's input is written in a text area. */
export function isActionText({ form }: WorkflowStepInput): boolean {
  return !['files', 'select', 'multiselect', 'filter'].includes(form.type);
}
