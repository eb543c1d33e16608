import { Component, computed, inject, input } from '@angular/core';
import { ConciergeApiService } from '~/concierge/shared/concierge-api-service';
import { query } from '~/core/data/query';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ChoiceRowComponent } from '../help/choice-row-component';
import { waitsForCustomer } from './dispute-types';

/**
 * Opens the counter-proposal of one of a job's pros. Takes no room if there is none, or if the lookup fails.
 *
 *     <app-pending-dispute [proJobIds]="[pro.homekeeper_job_id]" [backPage]="'past-job/' + jobId" />
 */
@Component({
  selector: 'app-pending-dispute',
  imports: [CardComponent, ChoiceRowComponent],
  template: `
    @if (pendingDispute(); as dispute) {
      <vesk-card>
        <app-choice-row
          image="assets/img/yellow-alert.svg"
          header="Dispute Counter-Proposal"
          text="The pro has made a counter-proposal. Tap to review and accept or reject."
          (action)="goToDisputeResolution(dispute.id)"
        />
      </vesk-card>
    }
  `,
  host: { '[style.display]': 'pendingDispute() ? "block" : "none"' },
})
export class PendingDisputeComponent {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly panel = inject(RightSidePanelService);

  /** The ids of the pros' parts in the job. */
  readonly proJobIds = input.required<readonly (number | null | undefined)[]>();
  /** The path of the page around this card. */
  readonly backPage = input.required<string>();

  private readonly openItems = query(() =>
    this.conciergeApi.getConciergeItems({ is_marked_done: false, per_page: 20 }),
  );
  protected readonly pendingDispute = computed(() =>
    this.openItems.data()?.rows.find((item) => {
      const proJobId = item.metadata?.homekeeper_job_id;
      return waitsForCustomer(item) && !!proJobId && this.proJobIds().includes(proJobId);
    }),
  );

  protected goToDisputeResolution(itemId: number): Promise<void> {
    return this.panel.navigateTo(`dispute-resolution/${itemId}`, { backPage: this.backPage() });
  }
}
