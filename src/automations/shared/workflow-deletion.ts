import { Injectable, inject } from '@angular/core';
import { translate } from '~/core/translation/translation-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { WorkflowDrafts } from '../edit-workflow/workflow-drafts';
import { WorkflowsProvider } from './workflows-provider';

@Injectable({ providedIn: 'root' })
export class WorkflowDeletion {
  private readonly confirmService = inject(ConfirmService);
  private readonly drafts = inject(WorkflowDrafts);
  private readonly workflows = inject(WorkflowsProvider);

  /** Asks, and deletes the workflow with its unsaved changes. Resolves with whether it is gone. */
  ask(workflowId: number, onFailure?: (message: string) => void): Promise<boolean> {
    return this.confirm('', () => this.delete(workflowId), onFailure);
  }

  /** Like `ask`, but for any action that deletes workflows. `loss` is a translated sentence that names them. */
  confirm(
    loss: string,
    action: () => Promise<void>,
    onFailure?: (message: string) => void,
  ): Promise<boolean> {
    return this.confirmService.confirm({
      title: 'Delete Workflow?',
      body: `${loss} ${translate('You cannot undo this action.')}`.trim(),
      backText: 'Go Back',
      confirmText: 'Delete',
      isDestructive: true,
      confirmAction: action,
      onFailure,
    });
  }

  /** Like `ask`, but without the question. */
  async delete(workflowId: number): Promise<void> {
    await this.workflows.deleteWorkflow(workflowId);
    this.drafts.discard(workflowId);
  }
}
