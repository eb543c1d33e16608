import { Component, computed, input } from '@angular/core';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { JobFeesComponent } from '../subscription/job-fees-component';
import { planCost, type PlanTerms } from '../subscription/plan-rules';

export type Period = 'yearly' | 'monthly';

/** Shows what the chosen plan costs the account. */
@Component({
  selector: 'app-plan-cost',
  imports: [CardComponent, ImageComponent, JobFeesComponent, TranslatePipe, VCurrencyPipe],
  template: `
    <vesk-card>
      <div class="lines">
        <h3 class="with-icon">
          <vesk-image width="20" src="assets/img/crown.svg" />{{
            '{name} Plan' | translate: { name: plan().description | translate }
          }}
        </h3>
        @if (plan().key === 'flex') {
          <app-job-fees class="lines" [plan]="plan()" />
        } @else {
          @let per = (period() === 'yearly' ? '/ year' : '/ month') | translate;
          <p>{{ 'Total: {amount}' | translate: { amount: cost().total | vcurrency } }} {{ per }}</p>
          <p class="supporting">
            {{ 'Number of paid properties: {count}' | translate: { count: cost().paid } }}
            @if (cost().free) {
              {{ '({count} free properties)' | translate: { count: cost().free } }}
            }
          </p>
          <p class="supporting">
            {{ 'Cost per property: {amount}' | translate: { amount: cost().each | vcurrency } }} {{ per }}
          </p>
        }
      </div>
    </vesk-card>
  `,
  styleUrl: '../shared/money-page.scss',
})
export class PlanCostComponent {
  readonly plan = input.required<PlanTerms>();
  readonly period = input.required<Period>();
  readonly properties = input.required<number>();

  protected readonly cost = computed(() => planCost(this.plan(), this.properties()));
}
