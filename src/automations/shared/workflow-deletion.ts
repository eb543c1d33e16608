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

  /** Asks, then deletes, also what the editor has not saved. Resolves with whether the workflow is gone. */
  ask(workflowId: number, onFailure?: (message: string) => void): Promise<boolean> {
    return this.confirm('', () => this.delete(workflowId), onFailure);
  }

  /** The same question for an action that deletes workflows among other things. `loss` says which ones, translated. */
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

  /** The same without asking. */
  async delete(workflowId: number): Promise<void> {
    await this.workflows.deleteWorkflow(workflowId);
    this.drafts.discard(workflowId);
  }
}
