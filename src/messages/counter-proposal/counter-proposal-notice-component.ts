import { Component, computed, inject, input } from '@angular/core';
import { ConciergeApiService } from '~/concierge/concierge-api-service';
import { QueryClient } from '~/core/data/query-client';
import { errorMessage } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';
import { waitsForCustomer } from '~/job/disputes/dispute-types';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/**
 * Leads from a message that tells of a counter-proposal to its dispute. Under any other text it takes no room.
 *
 *     <app-counter-proposal-notice [text]="message.content.text" />
 */
@Component({
  selector: 'app-counter-proposal-notice',
  imports: [ButtonComponent, TextComponent],
  template: `
    @if (isShown()) {
      <span aria-hidden="true">⚠️</span>
      <div>
        <vesk-text class="bold" body="Action Required" />
        <vesk-text secondaryBody="Review and respond to this counter-proposal" />
        <vesk-button class="secondary" type="button" text="Go to Job Page" smallText [action]="openDispute" />
      </div>
    }
  `,
  styles: `
    :host {
      gap: 8px;
      padding: 10px 12px;
      border-radius: var(--vesk-radius-md);
      background: linear-gradient(var(--vesk-amber-soft) 0 0), var(--vesk-bg-card);
    }
    div {
      display: grid;
      justify-items: start;
      gap: 4px;
    }
  `,
  host: { '[style.display]': 'isShown() ? "flex" : "none"' },
})
export class CounterProposalNoticeComponent {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly panel = inject(RightSidePanelService);
  private readonly queries = inject(QueryClient);
  private readonly util = inject(UtilService);

  readonly text = input.required<string | null | undefined>();
  readonly backPage = input('messages');

  protected readonly isShown = computed(() => !!this.text()?.includes('counterproposed'));

  protected readonly openDispute = async () => {
    try {
      const openItems = this.conciergeApi.getConciergeItems({ is_marked_done: false, per_page: 20 });
      const { rows } = await this.queries.fetch(openItems, 0);
      const dispute = rows.find(waitsForCustomer) ?? rows.find(({ type }) => type.startsWith('dispute.'));
      if (!dispute) return this.util.showError('No pending dispute found.');
      await this.panel.navigateTo(`dispute-resolution/${dispute.id}`, { backPage: this.backPage() });
    } catch (error) {
      this.util.showError(errorMessage(error, 'Failed to load dispute.'));
    }
  };
}
