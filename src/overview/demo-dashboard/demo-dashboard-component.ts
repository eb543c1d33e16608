import { Component, inject } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ListItemComponent } from '~/ui-kit/layout/list-item/list-item-component';
import { PropertyActions } from '../property-actions';
import { AGENT_CARDS } from './agent-cards';
import { UsageChartComponent } from './usage-chart-component';

/** Shows visitors on phones what the agents look after. */
@Component({
  selector: 'app-demo-dashboard',
  imports: [CardComponent, ListItemComponent, TranslatePipe, UsageChartComponent],
  template: `
    @for (card of cards; track card.header) {
      <vesk-card>
        <vesk-list-item
          [icon]="'assets/svg/' + card.icon + '.svg'"
          [header]="card.header"
          [tone]="card.isActive ? 'accent' : null"
          [badge]="card.isActive ? 'Active' : '(Disabled)'"
          [action]="card.opens"
        />
        @for (row of card.rows; track row.text) {
          <vesk-list-item
            class="figure"
            [translate]="false"
            [icon]="'assets/svg/' + row.icon + '.svg'"
            [header]="row.text | translate: { count: row.count }"
            [action]="openMessages"
          />
        }
      </vesk-card>
    }
    <vesk-card>
      <h2>{{ 'Usage Summary' | translate }}</h2>
      @defer (on idle) {
        <app-usage-chart />
      } @placeholder {
        <p>{{ 'Loading chart...' | translate }}</p>
      }
    </vesk-card>
  `,
  styleUrl: './demo-dashboard-component.scss',
})
export class DemoDashboardComponent {
  private readonly actions = inject(PropertyActions);

  protected readonly cards = AGENT_CARDS.map((card) => ({
    ...card,
    opens: this.actions.ofAllProperties(card.page),
  }));
  protected readonly openMessages = this.actions.ofAllProperties('messages');
}
