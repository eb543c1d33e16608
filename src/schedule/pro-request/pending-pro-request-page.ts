import { Component, inject } from '@angular/core';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { OpenedProRequest } from '../shared/pro-request/opened-pro-request';
import { ProRequestCardComponent } from '../shared/pro-request/pro-request-card-component';
import { MissingRequestComponent } from './missing-request-component';

/** Shows a request to a pro. Parameters: `PendingProRequestParams`. */
@Component({
  selector: 'app-pending-pro-request-page',
  imports: [MissingRequestComponent, PageComponent, ProRequestCardComponent],
  template: `
    <app-page title="Pro Request" canGoBack padding="both">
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
    </app-page>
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
