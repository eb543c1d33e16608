import type { Workflow, WorkflowVersion } from './shared/workflow';

/** Whether there is nothing new to publish. */
export function publishedVersionIsLatestVersion({ published_version, draft_version }: Workflow): boolean {
  return !!published_version && (!draft_version || draft_version.id <= published_version.id);
}

export function versionToEdit(workflow: Workflow): WorkflowVersion | undefined {
  return (
    (publishedVersionIsLatestVersion(workflow) ? workflow.published_version : workflow.draft_version) ??
    undefined
  );
}
