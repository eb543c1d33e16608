import { Injectable, inject } from '@angular/core';
import { Handover } from '~/core/storage/handover';
import { PageFinder } from '~/core/navigation/page-finder';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { BookingDraft } from '../sending/booking-draft';

const ENABLE_AUTOPILOT = 'go-live/enable-autopilot';

/** What the enable-autopilot page finds in `Handover`, and sends through `BookingSubmission` once it has a card. */
export interface PendingJobRequest {
  type: 'job-request';
  payload: BookingDraft;
  successMessage: string;
  successRoute: string;
}

/** A request of an account without a card waits for one. */
@Injectable({ providedIn: 'root' })
export class WaitingRequest {
  private readonly handover = inject(Handover);
  private readonly pages = inject(PageFinder);
  private readonly panel = inject(RightSidePanelService);

  askForCard(draft: BookingDraft): Promise<void> {
    if (!this.pages.isBuilt(ENABLE_AUTOPILOT)) {
      return this.panel.navigateTo('payment-methods/payment-method-form', { cameFromJobRequest: true });
    }
    this.handover.leave(ENABLE_AUTOPILOT, {
      type: 'job-request',
      payload: draft,
      successMessage: 'Autopilot enabled and job request sent',
      successRoute: 'automations/summary',
    } satisfies PendingJobRequest);
    return this.panel.navigateTo(ENABLE_AUTOPILOT);
  }

  /** Once the job has gone another way, so that it does not go a second time. */
  drop(): void {
    const waiting = this.handover.take<{ type: string }>(ENABLE_AUTOPILOT);
    if (waiting && waiting.type !== 'job-request') this.handover.leave(ENABLE_AUTOPILOT, waiting);
  }
}
