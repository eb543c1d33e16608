/*
 * Reads the input data that a chosen trigger, action type or option needs, then writes the result
 * to the draft. The reads come first, and after each wait the code checks that the choice still
 * stands. Placeholders contain the trigger's step id, so texts that refer to it need a trigger
 * that has been saved once. `prefill` builds on the same parts: it sets the trigger, obtains its
 * id and then fills the action cards.
 */
import { Injectable, inject } from '@angular/core';
import { PLACEHOLDER } from '../chip-text-area/placeholder-chip';
import { asStored } from '../chip-text-area/stored-text';
import { emptyRule } from '../conditions';
import type { RecommendedWorkflow } from '../recommended-workflows';
import { type ChosenValues, WorkflowsProvider } from '../shared/workflows-provider';
import { dataOf, ENTITY_KEY, optionsOf, SOURCE_KEY } from '../step-inputs';
import type {
  InputValues,
  WorkflowActionType,
  WorkflowStepInput,
  WorkflowStepInputData,
  WorkflowTriggerType,
} from '../workflow-catalogue';
import { type ActionCard, DraftStep, isActionText } from './draft-step';
import { startValuesOf } from './trigger-inputs';
import type { WorkflowDraft } from './workflow-draft';
import { RECEIVER_KEY, withAnswer, WorkflowReader } from './workflow-reader';

interface Dependents {
  inputData: readonly WorkflowStepInputData[];
  values: InputValues;
}

/**
 * The changes of a draft that need to read something first. If the read fails, they reject, and the draft stays as it
 * was. A choice is dropped if the person chooses anew in the same place meanwhile.
 */
@Injectable({ providedIn: 'root' })
export class StepChoices {
  private readonly workflows = inject(WorkflowsProvider);
  private readonly reader = inject(WorkflowReader);
  /**
   * The latest choice in each place: the draft stands for its trigger, a card for its action. If A
   * and then B are chosen, A's read finds B here, or nothing once B is done, and stops either way.
   * Weak keys let closed drafts be collected.
   */
  private readonly lastChosen = new WeakMap<WorkflowDraft | ActionCard, WorkflowTriggerType>();

  async selectTrigger(
    draft: WorkflowDraft,
    type: WorkflowTriggerType,
    values: InputValues = {},
  ): Promise<void> {
    this.lastChosen.set(draft, type);
    const inputData = await this.reader.triggerInputData(type);
    if (this.lastChosen.get(draft) !== type) return;
    this.lastChosen.delete(draft);
    // Values passed in, as by `prefill`, win over those derived from the previous trigger.
    const start = { ...startValuesOf(type, draft.trigger()?.values()), ...values };
    draft.setTrigger(newStep(type, inputData, start));
    if (!draft.cards().length) draft.addCard();
    void draft.save();
  }

  async selectActionType(draft: WorkflowDraft, card: ActionCard, type: WorkflowActionType): Promise<void> {
    this.lastChosen.set(card, type);
    const inputData = await this.workflows.getInputData(type.id, 'Action');
    if (this.lastChosen.get(card) !== type) return;
    this.lastChosen.delete(card);
    draft.setAction(card, newAction(type, inputData));
    void draft.save();
  }

  /** Chooses an option of an action's input, and reads the fields that depend on it. */
  async selectOption(draft: WorkflowDraft, step: DraftStep, key: string, value: unknown): Promise<void> {
    const choice = { [key]: value };
    const before = step.values();
    const hasDependents = [SOURCE_KEY, ENTITY_KEY, RECEIVER_KEY].includes(key);
    // Compares as text, so 5 and "5" are the same choice. Going back to the present value
    // withdraws a pending choice for this key, and the read still running then drops its result.
    if (String(before[key]) === String(value)) {
      if (key in (step.pendingChoice() ?? {})) step.pendingChoice.set(null);
      return;
    }
    if (!hasDependents) return draft.write(step, choice);

    step.pendingChoice.set(choice);
    try {
      const { inputData, values } = await this.dependentsOf(draft, step, key, { ...before, ...choice });
      // Each call makes its own `choice` object, so identity shows whether this one is still the
      // latest, even if two choices hold equal values.
      if (step.pendingChoice() !== choice) return;
      // Keeps a value only if the step has such an input and it has not changed since `before`.
      // Text typed into `payload` during the read is therefore not overwritten by its new default.
      const untouched = Object.entries(values).filter(
        ([name]) => step.inputs.some((input) => input.key === name) && step.values()[name] === before[name],
      );
      step.inputData.set(inputData);
      draft.write(step, { ...choice, ...Object.fromEntries(untouched) });
    } finally {
      if (step.pendingChoice() === choice) step.pendingChoice.set(null);
    }
  }

  /** Fills a draft that has no action yet. Does nothing if the catalogue lacks the trigger. */
  async prefill(draft: WorkflowDraft, { trigger, actions }: RecommendedWorkflow): Promise<void> {
    const isSame = (a: string, b: string) => a.toLowerCase() === b.toLowerCase();
    const triggerType = (await this.workflows.getWorkflowTriggerTypes()).find(
      ({ category, name }) => isSame(category, trigger.category) && isSame(name, trigger.name),
    );
    if (!triggerType) return;
    const actionTypes = await this.workflows.getWorkflowActionTypes();
    // Reads the data of all actions before the first change, so a failure here leaves the draft as
    // it was. Texts whose key is not in the catalogue yield no action.
    const found = await Promise.all(
      actions.flatMap((texts) =>
        actionTypes
          .filter(({ key }) => key === texts.key)
          .map(async (type) => ({
            type,
            texts,
            inputData: await this.workflows.getInputData(type.id, 'Action'),
          })),
      ),
    );
    await this.selectTrigger(
      draft,
      triggerType,
      Object.fromEntries(trigger.inputs.map(({ key, value }) => [key, value])),
    );

    const stepId = await savedTriggerId(draft);
    const known = new Set(draft.chips().map(({ value }) => value));
    // With trigger id 12, `{{step_id.name}}` becomes `{{12.name}}`. The id must go in first,
    // because placeholders are then compared with the draft's chips, and unknown ones are removed.
    const aimed = (text = '') =>
      text.replaceAll('step_id', stepId).replace(PLACEHOLDER, (found) => (known.has(found) ? found : ''));
    for (const { type, texts, inputData } of found) {
      // Uses up empty cards first, such as the one `selectTrigger` adds, so that none is left in
      // front of the filled ones.
      const card = draft.cards().find(({ step }) => !step) ?? draft.addCard();
      draft.setAction(
        card,
        newAction(type, inputData, (key) => aimed(texts[key])),
      );
    }
    await draft.save();
  }

  private async dependentsOf(
    draft: WorkflowDraft,
    step: DraftStep,
    key: string,
    now: InputValues,
  ): Promise<Dependents> {
    const read = (chosen: InputValues) =>
      this.workflows.getInputData(step.start.typeId, 'Action', chosen as ChosenValues);
    if (key === RECEIVER_KEY) {
      const answer = await read({ [key]: now[key] });
      return {
        inputData: withAnswer(step.inputData(), answer),
        values: { to: asStored(defaultOf(answer, 'to')) },
      };
    }

    const chosen = { [SOURCE_KEY]: now[SOURCE_KEY], [ENTITY_KEY]: now[ENTITY_KEY] };
    let answer = await read(chosen);
    // An empty answer keeps the present fields, so only the choice itself is written.
    if (!answer.length) return { inputData: step.inputData(), values: {} };
    if (key === SOURCE_KEY) {
      // The old entity need not exist in the new source, so the first one offered is taken, or an
      // empty text if there is none. The second read fetches the defaults for that pair.
      chosen[ENTITY_KEY] = optionsOf(answer, ENTITY_KEY)[0]?.value ?? '';
      answer = await read(chosen);
    }
    const stepId = await savedTriggerId(draft);
    // Defaults may refer to another step id: with trigger id 12, `{{7.name}}` becomes
    // `{{12.name}}`.
    const aimed = (name: string) => asStored(defaultOf(answer, name).replace(/\{\{\d+\./g, `{{${stepId}.`));
    return {
      inputData: withAnswer(step.inputData(), answer),
      values: { ...chosen, url: aimed('url'), payload: aimed('payload') },
    };
  }
}

/** The id in the trigger's placeholders. A new trigger gets it by a first save. */
async function savedTriggerId(draft: WorkflowDraft): Promise<string> {
  if (draft.trigger()?.stepId === undefined) await draft.save();
  const stepId = draft.trigger()?.stepId;
  // Callers reject here before they write anything that would need the id.
  if (stepId === undefined) throw new Error(draft.failure());
  return String(stepId);
}

function newStep(
  type: WorkflowTriggerType,
  inputData: WorkflowStepInputData[],
  values: InputValues,
): DraftStep {
  return new DraftStep({ typeId: type.id, type, name: type.name, description: '', inputData, values });
}

/** An action whose text areas hold what `textOf` returns, or else their defaults. */
function newAction(
  type: WorkflowActionType,
  inputData: WorkflowStepInputData[],
  textOf?: (key: string) => string,
) {
  const startOf = (input: WorkflowStepInput) => {
    // Uses `||`, so a text that ends up empty also falls back to the default.
    if (isActionText(input)) return asStored(textOf?.(input.key) || defaultOf(inputData, input.key));
    // One group with one empty rule, so that there is a rule to fill in.
    if (input.form.type === 'filter') return [[emptyRule()]];
    return input.form.type === 'files' ? [] : '';
  };
  return newStep(
    type,
    inputData,
    Object.fromEntries(type.inputs.map((input) => [input.key, startOf(input)])),
  );
}

function defaultOf(inputData: readonly WorkflowStepInputData[], key: string): string {
  return dataOf(inputData, key)?.input_default_value ?? '';
}
