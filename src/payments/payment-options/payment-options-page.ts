import { Component, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { PageComponent } from '~/shell/page/page-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { isCard } from '../shared/payment-methods';
import { PaymentMethodsProvider } from '../shared/payment-methods-provider';

/** Sums up how the account pays, and links to the pages about it. */
@Component({
  selector: 'app-payment-options-page',
  imports: [
    CardButtonComponent,
    CardComponent,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    TranslatePipe,
  ],
  templateUrl: './payment-options-page.html',
  styleUrl: '../shared/money-page.scss',
})
export class PaymentOptionsPage {
  private readonly client = inject(ClientService);
  private readonly provider = inject(PaymentMethodsProvider);
  protected readonly navCtrl = inject(CustomNavController);
  private readonly viewer = inject(Viewer);

  private readonly me = query(() => this.client.me);
  private readonly settings = query(() => this.client.settings);
  private readonly methods = query(() => this.provider.methods);
  protected readonly reads = together(this.me, this.settings, this.methods);

  protected readonly entries = computed(() => {
    const card = this.methods.data()?.findLast((method) => isCard(method) && method.is_primary);
    const paysBefore = this.settings.data()?.billing?.charge.type === 'before_cleaning';
    const isRental = this.me.data()?.customer_account.account_type === 'rental';
    return [
      {
        path: 'payment-methods',
        icon: 'credit-card',
        label: 'Card on File',
        summary: card ? translate('Ending in {last4}', { last4: card.metadata.last4 }) : 'No card on file',
      },
      {
        path: 'payment-settings',
        icon: 'settings',
        label: 'Payment Settings',
        summary: paysBefore ? 'Charge in advance (save 10%)' : 'Charge after jobs are done',
      },
      ...(isRental || this.viewer.isMember()
        ? []
        : [{ path: 'buy-bundle', icon: 'coupon', label: 'Buy a Bundle (save 10%)' }]),
      ...(this.viewer.isMember()
        ? []
        : [{ path: 'use-gift-card', icon: 'present', label: 'Use a Gift Card' }]),
      { path: 'my-prices', icon: 'information-circle', label: 'View Your Current Prices' },
      { path: 'subscription', icon: 'residential', label: 'Subscription' },
    ];
  });
}
