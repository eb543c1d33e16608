import { sameValues } from '~/core/navigation/page-values';
import type { WorkflowVersionAction, WorkflowVersionTrigger } from '../shared/workflow';
import { type ActionCard, cardOf, type DraftStep } from './draft-step';

type SavedStep = WorkflowVersionAction | WorkflowVersionTrigger;

/**
 * Returns `own` with the changes of others since it was `opened`. If others have removed or replaced the step and the
 * person has not changed it, returns `newer` or null.
 */
export function stepOnto(
  newer: DraftStep | null | undefined,
  opened: SavedStep | undefined,
  own: DraftStep | null,
): DraftStep | null {
  // If the person has removed the step or chosen another since opening the workflow, that choice stays.
  if (!own || !opened || own.stepId !== opened.step_id) return own;
  const [before, now] = [{ ...opened.input_values }, own.values()];
  const isChanged = (key: string) => !sameValues({ value: now[key] }, { value: before[key] });
  const changed = Object.keys({ ...before, ...now }).filter(isChanged);
  if (newer?.stepId !== own.stepId) return changed.length ? own : (newer ?? null);

  const values = { ...newer.values() };
  for (const key of changed) values[key] = now[key];
  own.values.set(Object.fromEntries(Object.entries(values).filter(([, value]) => value !== undefined)));
  if (!changed.length) own.inputData.set(newer.inputData());
  return own;
}

/** Like `stepOnto`, for all actions. Actions that others have added keep their position. */
export function cardsOnto(
  newer: readonly DraftStep[],
  opened: readonly WorkflowVersionAction[],
  own: readonly ActionCard[],
): ActionCard[] {
  const cards = own.flatMap(({ id, step }) => {
    const saved = step && opened.find(({ step_id }) => step_id === step.stepId);
    if (!saved) return { id, step };
    const kept = stepOnto(
      newer.find(({ stepId }) => stepId === saved.step_id),
      saved,
      step,
    );
    return kept ? { id, step: kept } : [];
  });
  for (const [position, step] of newer.entries()) {
    if (!opened.some(({ step_id }) => step_id === step.stepId)) cards.splice(position, 0, cardOf(step));
  }
  return cards;
}
