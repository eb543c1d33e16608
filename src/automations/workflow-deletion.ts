import { Injectable, inject } from '@angular/core';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { WorkflowsProvider } from './workflows-provider';

@Injectable({ providedIn: 'root' })
export class WorkflowDeletion {
  private readonly confirmService = inject(ConfirmService);
  private readonly workflows = inject(WorkflowsProvider);

  /** Asks, then deletes. Resolves with whether the workflow is gone. */
  ask(workflowId: number, onFailure?: (message: string) => void): Promise<boolean> {
    return this.confirmService.confirm({
      title: 'Delete Workflow?',
      body: 'You cannot undo this action.',
      backText: 'Go Back',
      confirmText: 'Delete',
      confirmAction: () => this.workflows.deleteWorkflow(workflowId),
      onFailure,
    });
  }
}
