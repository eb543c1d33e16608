import { Injectable, inject } from '@angular/core';
import { ConciergeApiService } from '~/concierge/shared/concierge-api-service';
import { QueryClient } from '~/core/data/query-client';
import { errorMessage } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';
import type { ConciergeItem } from '~/models/concierge-item';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

/** Opens a dispute from a message or notification, which does not say which dispute it means. */
@Injectable({ providedIn: 'root' })
export class DisputeOpener {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly panel = inject(RightSidePanelService);
  private readonly queries = inject(QueryClient);
  private readonly util = inject(UtilService);

  /** Opens the first open dispute, unless another is preferred. If none is found, a toast says so. */
  async goToDisputeResolution(
    backPage: string,
    isPreferred?: (item: ConciergeItem) => boolean,
  ): Promise<void> {
    try {
      const openItems = this.conciergeApi.getConciergeItems({ is_marked_done: false, per_page: 20 });
      const { rows } = await this.queries.fetch(openItems, 0);
      const disputes = rows.filter(({ type }) => type.startsWith('dispute.'));
      const dispute = disputes.find((item) => isPreferred?.(item)) ?? disputes[0];
      if (dispute) await this.panel.navigateTo(`dispute-resolution/${dispute.id}`, { backPage });
      else this.util.showError('No pending dispute found.');
    } catch (error) {
      this.util.showError(errorMessage(error, 'Failed to load dispute.'));
    }
  }
}
