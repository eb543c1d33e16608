import { Injectable, inject } from '@angular/core';
import type { SharedSubmission } from '~/booking/shared/sending/booking-submission';
import { Handover } from '~/core/storage/handover';
import { CardService } from '~/payments/shared/card-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { type AutopilotPendingAction, ENABLE_AUTOPILOT, type EnableAutopilotParams } from './pending-action';

/**
 * Automated work is paid per job, so it needs a card on file. Code that switches it on asks here first:
 *
 *     if (!(await this.cardFirst.allows({ type: 'workflow-enable', payload: { workflowId } }))) return;
 *     await this.workflows.unpauseWorkflow(workflowId);
 */
@Injectable({ providedIn: 'root' })
export class CardFirst {
  private readonly cards = inject(CardService);
  private readonly handover = inject(Handover);
  private readonly panel = inject(RightSidePanelService);

  /**
   * Without a card, opens "Enable Autopilot", which takes a card and then carries out the action itself. A page that
   * would send a booking passes its submission as `shared`, so that no booking is sent twice.
   */
  async allows(action: AutopilotPendingAction, shared: SharedSubmission = {}): Promise<boolean> {
    if (await this.cards.hasValidCard()) return true;
    this.handover.leave(ENABLE_AUTOPILOT, action);
    await this.panel.navigateTo(ENABLE_AUTOPILOT, {
      bringsAction: true,
      ...shared,
    } satisfies EnableAutopilotParams);
    return false;
  }
}
