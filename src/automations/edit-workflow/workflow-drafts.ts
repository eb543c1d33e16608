import { Injectable, Injector, inject, runInInjectionContext } from '@angular/core';
import { versionToEdit } from '../workflow-versions';
import { WorkflowDraft } from './workflow-draft';
import { WorkflowReader } from './workflow-reader';

/** Keeps a draft for each workflow, since the editor ends whenever another page covers it. */
@Injectable({ providedIn: 'root' })
export class WorkflowDrafts {
  private readonly injector = inject(Injector);
  private readonly reader = inject(WorkflowReader);
  private readonly drafts = new Map<number, WorkflowDraft>();

  /**
   * The draft as the back end has it, after waiting for unfinished saves. If they fail, the draft keeps what was typed.
   */
  async open(workflowId: number): Promise<WorkflowDraft> {
    const draft =
      this.drafts.get(workflowId) ??
      runInInjectionContext(this.injector, () => new WorkflowDraft(workflowId));
    this.drafts.set(workflowId, draft);
    if (!(await draft.settle())) return draft;
    const { revision } = draft;
    const stored = await this.reader.read(workflowId);
    if (draft.revision === revision) draft.fill(stored);
    return draft;
  }

  /** Takes over a version that was made elsewhere since, unless something here is unsaved or changes meanwhile. */
  async takeNewer(draft: WorkflowDraft): Promise<void> {
    if (draft.unsaved()) return;
    const { revision } = draft;
    const stored = await this.reader.read(draft.workflowId);
    const isNewer = (versionToEdit(stored.workflow)?.id ?? 0) > (draft.latestVersion?.id ?? 0);
    if (isNewer && draft.revision === revision) draft.fill(stored);
  }

  /** Drops the unsaved changes of a deleted workflow. */
  discard(workflowId: number): void {
    this.drafts.get(workflowId)?.discard();
  }
}
