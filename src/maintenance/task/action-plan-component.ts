import { Component, inject, input } from '@angular/core';
import { ticketOf } from '~/concierge/shared/tickets';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { ConciergeItem } from '~/models/concierge-item';
import type { IssueReport } from '~/models/issue-report';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { scheduleText } from '../shared/task-words';

/** What the concierge is going to do about a task. */
@Component({
  selector: 'app-action-plan',
  imports: [AlertComponent, CardButtonComponent, ImageComponent, TranslatePipe],
  template: `
    <vesk-alert>
      <h2 class="header-inline">
        <vesk-image src="assets/img/concierge.svg" />{{ 'Concierge Action Plan' | translate }}
      </h2>
      @for (item of task().concierge_items; track item.id) {
        <div class="item">
          <vesk-card-button (action)="goToConciergeMessage(item.id)">
            <span class="step">
              <b class="body-inline">{{ item.metadata.request_data?.subject }}</b>
              <span class="secondary-body-inline">{{ item.metadata.request_data?.body }}</span>
              <span class="helper-inline">{{ stateOf(item) }}</span>
            </span>
          </vesk-card-button>
        </div>
      }
    </vesk-alert>
  `,
  styles: `
    h2 {
      display: flex;
      align-items: center;
      margin: 0;
    }

    .item {
      padding-top: 8px;

      + .item {
        margin-top: 8px;
        border-top: 1px solid var(--vesk-border);
      }
    }

    .step {
      display: grid;
      gap: 2px;
      overflow-wrap: anywhere;
    }
  `,
})
export class ActionPlanComponent {
  private readonly panel = inject(RightSidePanelService);

  readonly task = input.required<IssueReport>();

  protected stateOf(item: ConciergeItem): string {
    const status = ticketOf(item)?.status;
    if (status === 'closed') return translate('Closed');
    return status === 'completed'
      ? translate('Completed')
      : scheduleText(item.metadata.request_data?.scheduled);
  }

  protected goToConciergeMessage(itemId: number): Promise<void> {
    return this.panel.navigateTo('concierge-reply', { itemId });
  }
}
