import { Component, inject, signal } from '@angular/core';
import { helpArticle } from '~/core/environment/help-article';
import { ApiError, errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { GoBackButtonComponent } from '../go-back-button-component';
import { AccountBillingService, BUNDLE_PRICE } from '../shared/account-billing-service';
import { SingleCharge } from '../shared/single-charge';

/** Sells $550 of credit for $500, charged to the card on file. */
@Component({
  selector: 'app-buy-bundle-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    GoBackButtonComponent,
    ImageComponent,
    PageComponent,
    TranslatePipe,
  ],
  templateUrl: './buy-bundle-page.html',
  styleUrl: '../shared/money-page.scss',
})
export class BuyBundlePage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly billing = inject(AccountBillingService);
  private readonly charge = new SingleCharge(() => ({ name: 'bundle' }));
  protected readonly util = inject(UtilService);

  protected readonly article = helpArticle('bills-and-payment-methods#bundles');
  protected readonly error = signal('');

  protected readonly confirm = async () => {
    this.error.set('');
    try {
      await this.charge.send(BUNDLE_PRICE, () => this.billing.buyBundle());
    } catch (error) {
      const isDeclined = error instanceof ApiError && Number(error.code) === 500;
      return this.error.set(
        isDeclined ? 'Your card was declined. Please update your card' : errorMessage(error),
      );
    }
    await this.panel.replacePage(this.params, 'success', {
      header: 'Bundle Bought',
      body: 'Your card was charged $500 and you received $550 credit ($50 savings).  You can view this credit in your billing history now.',
      buttonText: 'Ok',
      buttonRoute: 'more',
    });
  };
}
