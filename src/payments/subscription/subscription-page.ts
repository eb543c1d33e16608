import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { aroundLink } from '~/core/translation/around-link';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { WindowService } from '~/core/window/window-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { PlanSubscriptionService } from '../shared/plan-subscription-service';
import { accountStanding } from './account-standing';
import { JobFeesComponent } from './job-fees-component';
import { PaymentProblemComponent } from './payment-problem-component';
import { filterSubscriptions, planCost } from './plan-rules';

/** Shows the account's plan, problems with its payment, and its invoices. */
@Component({
  selector: 'app-subscription-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    ImageComponent,
    JobFeesComponent,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    PaymentProblemComponent,
    PlaceholderCardsComponent,
    TranslatePipe,
    VCurrencyPipe,
  ],
  templateUrl: './subscription-page.html',
  styleUrl: '../shared/money-page.scss',
})
export class SubscriptionPage {
  private readonly panel = inject(RightSidePanelService);
  private readonly plans = inject(PlanSubscriptionService);
  protected readonly viewer = inject(Viewer);
  private readonly windowService = inject(WindowService);

  private readonly account = accountStanding();
  private readonly subscriptions = query(() => this.plans.subscriptions);
  protected readonly invoices = query(() => this.plans.subscriptionInvoices);
  protected readonly reads = together(this.account.reads, this.subscriptions, this.invoices);

  protected readonly standing = this.account.standing;
  protected readonly held = computed(() => filterSubscriptions(this.subscriptions.data() ?? []));
  protected readonly cost = computed(() => {
    const { current } = this.held();
    return planCost(current?.plan, current?.customer_address_count ?? 0);
  });

  protected readonly backPage = computed(() =>
    this.windowService.isDesktopRes ? 'more/payment-options' : 'more',
  );
  protected readonly closing = computed(() =>
    aroundLink(
      translate(
        'Please {link} our concierge for any questions or changes. We are happy to help get it right.',
      ),
    ),
  );

  protected readonly goToChangeSubscriptionPage = () =>
    this.panel.navigateTo('change-subscription', { cameFromSubscription: true });

  protected goToContactConcierge(): Promise<void> {
    return this.panel.navigateTo('get-help');
  }
}
