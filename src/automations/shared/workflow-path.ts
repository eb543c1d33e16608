import type { Workflow } from './workflow';

/** The path of a workflow: its page once it is published, and the editor until then. */
export function workflowPath({ id, published_version }: Pick<Workflow, 'id' | 'published_version'>): string {
  return published_version ? `automations/workflow/${id}` : editorPath(id);
}

export function editorPath(workflowId: number | 'new'): string {
  return `automations/workflow/${workflowId}/edit`;
}
