import { Component, input } from '@angular/core';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { PlanTerms } from './plan-rules';

/** The fees that a plan takes for each job. */
@Component({
  selector: 'app-job-fees',
  imports: [TranslatePipe, VCurrencyPipe],
  template: `
    @let fees = plan().debit_strategies.debit_fee_by_private_job;
    <p>
      {{
        '{percent}% / job (debited when the pro completes the job)'
          | translate: { percent: fees?.fee_percent_by_job }
      }}
    </p>
    <p class="supporting">
      {{ 'Min fee per job: {amount}' | translate: { amount: fees?.min_fee_amount_by_job | vcurrency } }}
    </p>
    <p class="supporting">
      {{ 'Max fee per job: {amount}' | translate: { amount: fees?.max_fee_amount_by_job | vcurrency } }}
    </p>
  `,
  styleUrl: '../shared/money-page.scss',
})
export class JobFeesComponent {
  readonly plan = input.required<PlanTerms>();
}
