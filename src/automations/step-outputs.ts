import type { PlaceholderChip } from './chip-text-area/placeholder-chip';
import type { OutputVariable, WorkflowVersion } from './shared/workflow';

/** A step's outputs as people see them: without the back end's prefixes, and without whole objects. */
export function cleanOutputs(outputs: readonly OutputVariable[] | null | undefined): OutputVariable[] {
  return (outputs ?? [])
    .map((output) => ({ ...output, title: output.title.replace(/Event\./, '').replace(/Model: Job\./, '') }))
    .filter(({ title }) => !title.includes('object'));
}

export function chipOf(output: OutputVariable): PlaceholderChip {
  return { text: output.plain_title || output.title, value: output.key };
}

/** The outputs that the texts of a version can use: those of its trigger, and of each action except the last. */
export function chipsOfVersion(version: WorkflowVersion): PlaceholderChip[] {
  return [version.workflow_version_trigger, ...version.workflow_version_actions.slice(0, -1)]
    .flatMap((step) => cleanOutputs(step.output_variables))
    .map(chipOf);
}
