/*
 * Shows the steps of a dispute and sends the customer's answer to a counter proposal. One query
 * reads the dispute by the id in the path, and the history and its steps are derived from the
 * first component of that item. `accept` and `reject` differ only in the action name that they
 * pass to `replyCounter`, which also needs ids from the loaded dispute. A successful answer leaves
 * the page for `backPage`, while a failed one keeps it open with an error and reads the dispute
 * again.
 */
import { Component, computed, effect, inject, signal } from '@angular/core';
import { ConciergeApiService } from '~/concierge/shared/concierge-api-service';
import { query } from '~/core/data/query';
import { LoggerService } from '~/core/events/logger-service';
import { errorMessage } from '~/core/http/api-error';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { DisputeIconPipe } from '~/ui-kit/layout/pipes/dispute-icon-pipe';
import { waitsForCustomer, waitsForPro } from '../shared/disputes/dispute-types';

/**
 * The history of a dispute, and the answer to the pro's proposal. Parameters: `disputeItemId` in the path, `backPage`.
 */
@Component({
  selector: 'app-dispute-resolution-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    DisputeIconPipe,
    DividerComponent,
    ErrorMessageComponent,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './dispute-resolution-page.html',
  styles: `
    h3 {
      display: flex;
      align-items: center;
      gap: 12px;
    }
    .step {
      min-width: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class DisputeResolutionPage {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly logger = inject(LoggerService);
  private readonly pages = inject(PageFinder);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly util = inject(UtilService);

  /** `backPage` if the application has such a page, or else the notification center. */
  protected readonly backPage = [this.params.get('backPage'), 'notification-center'].find(
    (path): path is string => typeof path === 'string' && !!this.pages.find(path),
  );
  private readonly id = Number(this.params.get('disputeItemId'));
  protected readonly dispute = query(() => this.conciergeApi.getConciergeItemById(this.id));
  /**
   * The first component holds the history. Its id also goes into the reply, so the answer refers
   * to the same component that the customer sees.
   */
  private readonly history = computed(() => this.dispute.data()?.components?.[0]);
  protected readonly steps = computed(() => {
    const value = this.history()?.value;
    // A step without `html` becomes an empty text instead of being dropped, so positions stay the
    // same: two steps of which only the first has `html` give that text and ''. A value that is
    // not a list gives no steps.
    return Array.isArray(value) ? value.map((step) => ('html' in step ? step.html : '')) : [];
  });
  /**
   * Imported functions are kept as fields because a template can reach only members of its class.
   */
  protected readonly waitsForCustomer = waitsForCustomer;
  protected readonly waitsForPro = waitsForPro;
  protected readonly error = signal('');

  /**
   * Arrow functions keep `this` when they are handed over as values, for example to a button.
   */
  protected readonly reject = () => this.replyCounter('reject_dispute_counter_proposal');
  protected readonly accept = () => this.replyCounter('accept_dispute_counter_proposal');

  constructor() {
    // Reading `error()` makes the effect run again when it changes, so a later failure of the
    // query is logged too.
    effect(() => {
      if (this.dispute.error()) this.logger.error(this.dispute.error());
    });
  }

  private async replyCounter(action_name: string): Promise<void> {
    // Clears the message of an earlier attempt, so that it doesn't stand beside the new one.
    this.error.set('');
    try {
      await this.conciergeApi.replyDisputeCounter(this.id, {
        concierge_item_id: this.id,
        action_name,
        params: {
          concierge_item_id: this.id,
          concierge_item_type_component_id: this.history()?.id,
          customer_cleaning_dispute_id: this.dispute.data()?.metadata.customer_cleaning_dispute_id,
        },
      });
    } catch (error) {
      this.logger.error(error);
      // The log gets the raw error, the customer a readable text made from it.
      this.error.set(errorMessage(error));
      // Reads the dispute again: it may already be answered, perhaps by this answer.
      void this.dispute.refetch();
      // Ends here so that a failed answer shows no success message and the customer stays to try
      // again.
      return;
    }
    this.util.showSuccess('Your response has been submitted.');
    await this.panel.leavePage(this.params, { backPage: this.backPage });
  }
}
