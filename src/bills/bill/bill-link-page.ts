import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { openedBill } from '../opened-bill';

/** Where the links to a bill of unknown status land. It only leads on. */
@Component({
  selector: 'app-bill-link-page',
  imports: [
    LoadErrorComponent,
    PlaceholderCardsComponent,
    ScrollWrapperComponent,
    TopNavComponent,
    WrapperComponent,
  ],
  template: `
    <vesk-top-nav title="Bill" canGoBack [customBack]="params.get('customBack')" />
    <app-scroll-wrapper>
      <vesk-wrapper>
        <vesk-load-error [query]="bill"><vesk-placeholder-cards /></vesk-load-error>
      </vesk-wrapper>
    </app-scroll-wrapper>
  `,
})
export class BillLinkPage {
  protected readonly params = inject(PageParams);
  protected readonly bill = openedBill(() => false);
}
