import { Component, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { agentEnabled } from '~/ai/shared/agent-enabled';
import { agentParams } from '~/ai/shared/agents';
import { query } from '~/core/data/query';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { taskPropertyName } from '~/maintenance/shared/task-words';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AgentButtonComponent } from '~/ui-kit/layout/agent-button/agent-button-component';
import { FilterChipsComponent } from '~/ui-kit/layout/filter-tree/filter-chips-component';
import type { FilterGroup } from '~/ui-kit/layout/filter-tree/filter-group';
import type { ItemRow } from '../shared/item-rows';
import { ItemListComponent, type ItemListKind, type Narrowing } from './item-list-component';

const AGENT = agentParams('restocking_agent');

/**
 * The stock of all properties. Parameters: `addressId` and `lowOnly`, which narrow the list, and `cameFromPage`, where
 * the arrow of a phone leads.
 */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the name under which the page is known
  selector: 'inventory-page',
  imports: [AgentButtonComponent, FilterChipsComponent, ItemListComponent],
  template: `
    <app-item-list
      [kind]="kind"
      [columns]="columns"
      [backPage]="backPage"
      [narrowing]="narrowing"
      (opened)="goToRoomItemPage($event)"
    >
      @if (narrowing.addressId || narrowing.lowOnly) {
        <vesk-filter-chips
          chips
          headerChips
          [groups]="chipGroups()"
          [selection]="chips"
          (changed)="widen($event.key)"
        />
      }
      <vesk-agent-button
        agent
        headerEnd
        text="Restocking Agent"
        [isEnabled]="isAgentEnabled()"
        (buttonClick)="goToAgentPage()"
      />
    </app-item-list>
  `,
})
export class InventoryPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);

  protected readonly kind: ItemListKind = {
    title: 'Restocking',
    addText: 'Add Item',
    noProperty: 'Please add a property to add an item',
    intro: 'restocking',
    consumable: true,
    narrowWidths: 'minmax(0, 5fr) minmax(0, 4fr) 68px 48px 32px',
  };
  protected readonly columns = ['Item', 'Property', 'Current #', 'Min #', 'last-column'];
  protected readonly backPage = this.params.get('cameFromPage') === 'overview' ? 'overview' : 'more';

  protected readonly narrowing: Narrowing = {
    addressId: this.params.get('addressId'),
    lowOnly: this.params.get('lowOnly'),
  };
  protected readonly chips = {
    addressId: this.narrowing.addressId ? [this.narrowing.addressId] : [],
    lowOnly: this.narrowing.lowOnly ? ['low'] : [],
  };
  private readonly properties = query(() => (this.narrowing.addressId ? this.client.properties : null));
  protected readonly chipGroups = computed((): FilterGroup<keyof Narrowing>[] => [
    {
      key: 'addressId',
      name: 'Property',
      image: 'assets/svg/home.svg',
      items: this.chips.addressId.map((value) => {
        const property = this.properties.data()?.find(({ id }) => id === value);
        return { value, name: taskPropertyName(property) || translate('Property'), color: property?.color };
      }),
    },
    {
      key: 'lowOnly',
      name: 'Low Inventory',
      image: 'assets/img/action-needed.svg',
      items: [{ value: 'low', name: translate('Low Inventory') }],
    },
  ]);

  protected readonly isAgentEnabled = agentEnabled(AGENT.flow);

  /**
   * Opens the wider list as a new page. This page is kept under the values that opened it, so its list must stay
   * narrow.
   */
  protected widen(removed: keyof Narrowing): Promise<boolean> {
    const values = Object.entries(this.params.all()).filter(([name]) => name !== removed);
    return this.navCtrl.navigateRoot('inventory', Object.fromEntries(values));
  }

  protected goToRoomItemPage({ id, addressId }: ItemRow): Promise<void> {
    return this.panel.navigateTo(`item-details/${id}`, {
      addressId,
      cameFromRoute: 'inventory',
      roomItemBackPage: 'inventory',
    });
  }

  protected goToAgentPage(): Promise<void> {
    return this.panel.navigateTo('agent', { ...AGENT }, { only: true });
  }
}
