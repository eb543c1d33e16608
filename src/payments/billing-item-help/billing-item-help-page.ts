import { afterNextRender, Component, inject } from '@angular/core';
import { ChatOpener } from '~/ai/shared/chat-opener';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { BillingHistoryItem } from '~/models/billing-history-item';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { itemText } from '../billing-row/billing-lines';
import { BillingRowComponent } from '../billing-row/billing-row-component';
import { type BillingRow, isPendingCharge } from '../billing-row/billing-rows';

/** Shows an entry of the billing history, and offers refund, payment and help. Parameter: `item`, a `BillingRow`. */
@Component({
  selector: 'app-billing-item-help-page',
  imports: [
    BillingRowComponent,
    CardButtonComponent,
    CardComponent,
    ImageComponent,
    PageComponent,
    TranslatePipe,
  ],
  templateUrl: './billing-item-help-page.html',
  styleUrl: '../shared/money-page.scss',
})
export class BillingItemHelpPage {
  private readonly chat = inject(ChatOpener);
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  protected readonly pages = inject(PageFinder);
  private readonly util = inject(UtilService);
  private readonly windowService = inject(WindowService);

  protected readonly item = this.params.get<BillingRow>('item');
  protected readonly wording = itemText;
  private readonly entry = this.item && !isPendingCharge(this.item) ? this.item : null;
  protected readonly charge = this.entry?.credit_type === 'charge' ? this.entry : null;
  protected readonly isOwed = this.entry?.credit_type === 'debt';

  constructor() {
    if (!this.item) afterNextRender(() => void this.panel.replacePage(this.params, 'billing-history'));
  }

  // Replaces this page: once the debt is paid, its entry is out of date.
  protected readonly loadCredit = () => this.panel.replacePage(this.params, 'payment-methods/load-credit');

  protected async getRefund({ refundable }: BillingHistoryItem): Promise<void> {
    if (refundable) await this.panel.navigateTo('get-refund', { refundable });
    else
      this.util.showError(
        'Unable to refund. Please contact us in the Concierge section for support.',
        10_000,
      );
  }

  protected async getHelp(): Promise<void> {
    if (this.windowService.isDesktopRes) {
      await this.chat.ask(`${translate('I have a question about my billing:')} `, this.item);
      this.panel.closeRightSidePanel();
    } else {
      await this.panel.navigateTo('contact-concierge', {
        title: 'Billing Help',
        type: 'support.billing',
        metadata: this.item,
      });
    }
  }
}
