import { afterNextRender, Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { PlanDataService } from '~/booking/shared/plan-data-service';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage, isFinalRefusal } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { translate } from '~/core/translation/translation-service';
import type { BillingHistoryItem } from '~/models/billing-history-item';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { SuccessPageParams } from '~/shell/success/success-page-params';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { REFUND_REASONS, refundAnswer } from '../refund-reasons';
import { AccountBillingService } from '../shared/account-billing-service';

/** Asks why a charge should be refunded, and refunds it. Parameter: the `refundable` of the charge. */
@Component({
  selector: 'app-get-refund-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    PageComponent,
    RadioButtonComponent,
  ],
  templateUrl: './get-refund-page.html',
  styleUrl: '../shared/money-page.scss',
})
export class GetRefundPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly billing = inject(AccountBillingService);
  private readonly client = inject(ClientService);
  private readonly plans = inject(PlanDataService);
  private readonly queries = inject(QueryClient);
  private readonly steps = new Steps();
  private readonly viewer = inject(Viewer);

  private readonly refundable = this.params.get<BillingHistoryItem['refundable']>('refundable');

  protected readonly reasons = REFUND_REASONS;
  protected readonly form = new FormGroup({
    reason: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly submission = new Submission(this.form);

  constructor() {
    if (!this.refundable) afterNextRender(() => void this.panel.replacePage(this.params, 'billing-history'));
  }

  protected readonly submit = this.submission.action(async () => {
    if (!this.refundable) return;
    const { charge_token, currency, amount_to_refund, cleaning_id } = this.refundable;
    const refund_reason = this.form.controls.reason.value;
    const request = {
      refund_reason,
      charge_token,
      currency,
      amount_to_refund,
      cleaning_id: cleaning_id === 'null' ? null : cleaning_id,
    };
    const result = await this.steps
      .create<unknown>(
        'refund',
        () => this.billing.billingRefund(request),
        () => this.findRefunded(charge_token),
      )
      .then(
        () => this.granted(refund_reason),
        (error: unknown): SuccessPageParams => {
          // The refund may have been made: the next press finds out.
          if (!isFinalRefusal(error)) throw error;
          return {
            icon: 'warning',
            header: 'Unable to Refund',
            body: errorMessage(error),
            buttonRoute: 'more',
          };
        },
      );
    await this.panel.replacePage(this.params, 'success', { ...result, buttonText: 'Ok' });
  });

  /** Resolves with true if the charge no longer offers a refund. */
  private async findRefunded(token: string): Promise<true | undefined> {
    const history = await this.queries.fetch(this.billing.billingHistory(), 0);
    return history.some(({ refundable }) => refundable?.charge_token === token) ? undefined : true;
  }

  private async granted(reason: string): Promise<SuccessPageParams> {
    return {
      header: 'Charge Refunded',
      body: refundAnswer(reason),
      note: await this.nextCleaningNote().catch(() => undefined),
      returnTo: 'billing-history',
    };
  }

  private async nextCleaningNote(): Promise<string | undefined> {
    const properties = await this.client.getMoreDetailAddresses();
    const property = properties.find(({ id }) => id === this.viewer.propertyId()) ?? properties[0];
    const plan = property?.plan ?? property?.plans?.[0];
    const next = plan && (await this.plans.getNextCleaning(plan.id));
    if (!next) return undefined;
    return translate('You still have cleanings scheduled. Your next cleaning is on {date} at {time}', {
      date: formatDateTime(next.date, 'M/d'),
      time: formatDateTime(next.start_time, 'h:mma').toUpperCase(),
    });
  }
}
