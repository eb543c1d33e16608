import { Component, computed, inject } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { WindowService } from '~/core/window/window-service';
import { pastJobPath } from '~/schedule/shared/job-path';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CONCIERGE_TASK } from '../../shared/tickets';
import { ItemListComponent } from './item-list-component';
import { ItemViewComponent } from './item-view-component';
import type { ConciergeItemsParams } from './items-params';
import { NewRequestComponent } from './new-request-component';

/**
 * Shows the list of actions or support requests, an item, or the form for a new item. Parameters:
 * `ConciergeItemsParams`.
 */
@Component({
  selector: 'app-concierge-items-page',
  imports: [ItemListComponent, ItemViewComponent, NewRequestComponent, PageComponent],
  template: `
    <app-page
      canGoBack
      [customBack]="opened().selectedItem || opened().isAddingItem ? null : 'concierge'"
      [title]="title()"
      [titleInPanel]="titleInPanel()"
    >
      @if (opened().selectedItem; as itemId) {
        <app-concierge-item-view [itemId]="itemId" />
      } @else if (opened().isAddingItem) {
        <app-new-request [type]="opened().type" (saved)="finishAdding($event)" />
      } @else {
        <app-concierge-item-list [type]="opened().type" />
      }
    </app-page>
  `,
})
export class ConciergeItemsPage {
  private readonly inPanel = inject(IN_PANEL);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly window = inject(WindowService);

  protected readonly opened = computed(() => this.params.all() as ConciergeItemsParams);
  private readonly isActions = computed(() => this.opened().type === CONCIERGE_TASK);
  protected readonly title = computed(() => (this.isActions() ? 'Concierge Actions' : 'Support Requests'));
  protected readonly titleInPanel = computed(() => {
    if (!this.opened().isAddingItem) return this.title();
    return this.isActions() ? 'Add Concierge Action' : 'Add Support Request';
  });

  protected async finishAdding(jobId?: number): Promise<void> {
    if (this.inPanel()) return this.panel.closeRightSidePanel();
    const { type } = this.opened();
    // Leaves the sent form out of the history.
    await this.navCtrl.navigateBack('concierge');
    await this.navCtrl.navigateForward('concierge-items', { type });
    if (jobId && !this.window.isDesktopRes) await this.navCtrl.navigateForward(pastJobPath(jobId));
  }
}
