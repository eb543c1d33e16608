import { TitleCasePipe } from '@angular/common';
import { Component, input, output } from '@angular/core';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { Invoice } from '~/models/invoice';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { whenAndWhere } from '../bill-facts';

/** The bills on a narrow window. */
@Component({
  selector: 'app-bill-cards',
  imports: [
    CardButtonComponent,
    CardComponent,
    ServiceTitlePipe,
    TitleCasePipe,
    TranslatePipe,
    VCurrencyPipe,
  ],
  template: `
    <ul [style.padding-top.px]="rows.roomAbove()" [style.padding-bottom.px]="rows.roomBelow()">
      @for (drawn of rows.drawn(); track drawn.slot) {
        @let bill = drawn.row;
        <li [attr.data-index]="drawn.index">
          <vesk-card>
            <vesk-card-button class="whole-card" (action)="opened.emit(bill)">
              <span class="header-inline">{{ bill.homekeeper_data?.name | titlecase }}</span>
            </vesk-card-button>
            <p class="line heads muted">
              <span>{{ 'Service' | translate }}</span>
              <span>{{ (bill.full_paid ? 'Paid' : 'Owed') | translate }}</span>
            </p>
            @for (item of bill.items; track $index) {
              <div class="item">
                <p class="line">
                  <span>{{ item.service_details?.name | serviceTitle }}</span>
                  <span>{{ item.amount ?? bill.amount | vcurrency }}</span>
                </p>
                <p class="muted">{{ whenAndWhere(item) }}</p>
              </div>
            }
            <p class="line sum">
              <span>{{ 'Total' | translate }}</span>
              <b>{{ bill.amount | vcurrency }}</b>
            </p>
          </vesk-card>
        </li>
      }
    </ul>
  `,
  styleUrl: '../bill-card/bill-card-component.scss',
  styles: `
    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li {
      padding-bottom: 12px;
    }
    vesk-card {
      position: relative;
    }
    li .heads {
      margin: 0;
    }
    .sum {
      padding-top: 8px;
    }
  `,
})
export class BillCardsComponent {
  readonly bills = input.required<readonly Invoice[]>();
  readonly opened = output<Invoice>();

  protected readonly rows = rowsInSight(this.bills, { wide: 210, narrow: 210, buffer: 4 });
  protected readonly whenAndWhere = whenAndWhere;
}
