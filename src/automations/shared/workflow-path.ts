import type { Workflow } from './workflow';

/** Where a workflow opens: on its page once it has been published, until then in the editor. */
export function workflowPath({ id, published_version }: Pick<Workflow, 'id' | 'published_version'>): string {
  return published_version ? `automations/workflow/${id}` : editorPath(id);
}

export function editorPath(workflowId: number | 'new'): string {
  return `automations/workflow/${workflowId}/edit`;
}
