import { Component, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { HelpTipComponent } from '~/ui-kit/layout/help-tip/help-tip-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { ConciergeApiService } from '../../shared/concierge-api-service';
import { ItemRowComponent } from '../item-row-component';
import type { ConciergeItemsParams } from '../items/items-params';
import { listFilter } from '../items/list-filter';

const SHOWN = 3;

/** The first items of a list. The component's content stands before the add button. */
@Component({
  selector: 'app-hub-section',
  imports: [
    AlertComponent,
    HelpTipComponent,
    ItemRowComponent,
    LoadErrorComponent,
    PlaceholderCardsComponent,
    SmallButtonComponent,
    TextComponent,
  ],
  template: `
    <header>
      <h2 class="title-inline">{{ heading() }}</h2>
      <vesk-help-tip [text]="help()" />
      <span class="buttons">
        <ng-content />
        <vesk-small-button
          image="assets/img/add-button-white.svg"
          [text]="addText()"
          (buttonClick)="goToItems({ isAddingItem: true })"
        />
      </span>
    </header>
    @if (items.data()?.rows; as rows) {
      @for (item of rows.slice(0, shown); track item.id) {
        <app-concierge-item-row place="hub" [item]="item" (chosen)="goToItems({ selectedItem: item.id })" />
      } @empty {
        <vesk-alert class="text-center"
          ><span class="helper-inline">{{ emptyText() }}</span></vesk-alert
        >
      }
      @if (rows.length > shown) {
        <p class="text-center"><vesk-text class="link" actionBody="View More" (action)="goToItems()" /></p>
      }
    } @else {
      <vesk-load-error [query]="items">
        <vesk-placeholder-cards [count]="3" height="70px" />
      </vesk-load-error>
    }
  `,
  styleUrls: ['../requests.scss', './hub-section-component.scss'],
  host: { class: 'close', role: 'region', '[attr.aria-label]': 'heading()' },
})
export class HubSectionComponent {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly panel = inject(RightSidePanelService);

  /** The item type of the actions. Without it, the section lists the support requests. */
  readonly type = input<string>();
  readonly heading = input.required<string>();
  readonly help = input.required<string>();
  readonly emptyText = input.required<string>();
  readonly addText = input.required<string>();

  protected readonly shown = SHOWN;
  protected readonly items = query(() => this.conciergeApi.getConciergeItems(listFilter(this.type())));

  protected goToItems(values?: ConciergeItemsParams): Promise<void> {
    return this.panel.navigateTo('concierge-items', { type: this.type(), ...values });
  }
}
