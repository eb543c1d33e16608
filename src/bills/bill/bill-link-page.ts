import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { PageComponent } from '~/shell/page/page-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { openedBill } from '../opened-bill';

/** Receives links to a bill of unknown status, and opens the right page. */
@Component({
  selector: 'app-bill-link-page',
  imports: [LoadErrorComponent, PageComponent, PlaceholderCardsComponent],
  template: `
    <app-page title="Bill" canGoBack [customBack]="params.get('customBack')" padding="none">
      <vesk-load-error [query]="bill"><vesk-placeholder-cards /></vesk-load-error>
    </app-page>
  `,
})
export class BillLinkPage {
  protected readonly params = inject(PageParams);
  protected readonly bill = openedBill(() => false);
}
