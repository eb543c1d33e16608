import { Injectable, inject } from '@angular/core';
import { CardFirst } from '~/account/shared/autopilot/card-first';
import type { AutopilotPendingAction } from '~/account/shared/autopilot/pending-action';
import { WorkflowsProvider } from './workflows-provider';

/**
 * Switches a workflow on or off, for every switch on the screens:
 *
 *     if (!(await this.workflowSwitch.pauseUnpauseWorkflow(workflow.id, isOn))) toggle.showSaved();
 */
@Injectable({ providedIn: 'root' })
export class WorkflowSwitch {
  private readonly workflows = inject(WorkflowsProvider);
  private readonly cardFirst = inject(CardFirst);

  /**
   * Switching on also publishes the draft of a workflow that was never published. Resolves with false if a page has
   * opened for a missing card.
   */
  async pauseUnpauseWorkflow(workflowId: number, isOn: boolean): Promise<boolean> {
    if (!isOn) {
      await this.workflows.pauseWorkflow(workflowId);
      return true;
    }
    const { published_version, draft_version } = await this.workflows.getWorkflowWithVersions(workflowId);
    const versionId = published_version ? undefined : draft_version?.id;
    const action: AutopilotPendingAction = versionId
      ? { type: 'workflow-publish', payload: { versionId, workflowId } }
      : { type: 'workflow-enable', payload: { workflowId } };
    // Asks for no card if there is no version: the back end then says what is missing.
    if ((published_version ?? draft_version) && !(await this.cardFirst.allows(action))) return false;
    if (versionId) await this.workflows.publishWorkflow(versionId);
    await this.workflows.unpauseWorkflow(workflowId);
    return true;
  }
}
