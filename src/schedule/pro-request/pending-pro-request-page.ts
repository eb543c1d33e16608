import { Component, inject } from '@angular/core';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { OpenedProRequest } from '../shared/pro-request/opened-pro-request';
import { ProRequestCardComponent } from '../shared/pro-request/pro-request-card-component';
import { MissingRequestComponent } from './missing-request-component';

/** One request to a pro. Parameters: `PendingProRequestParams`. */
@Component({
  selector: 'app-pending-pro-request-page',
  imports: [
    MissingRequestComponent,
    ProRequestCardComponent,
    ScrollWrapperComponent,
    TopNavComponent,
    WrapperComponent,
  ],
  template: `
    <vesk-top-nav title="Pro Request" canGoBack />
    <app-scroll-wrapper>
      <vesk-wrapper class="extra-top-padding extra-bottom-padding">
        @if (request.card(); as card) {
          <app-pro-request-card
            noAssign
            [card]="card"
            [addressId]="request.addressId"
            [addressName]="request.addressName()"
            [afterCancel]="leave"
            (failed)="util.showError($event)"
          />
        } @else {
          <app-missing-request [request]="request" />
        }
      </vesk-wrapper>
    </app-scroll-wrapper>
  `,
})
export class PendingProRequestPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly inPanel = inject(IN_PANEL);
  protected readonly util = inject(UtilService);

  protected readonly request = new OpenedProRequest();

  protected readonly leave = () =>
    this.inPanel() ? this.panel.closeRightSidePanel() : this.panel.leavePage(this.params);
}
