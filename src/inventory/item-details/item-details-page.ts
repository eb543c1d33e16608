/*
 * Loads one item by the `itemId` parameter and derives from that single query what the page shows:
 * the item itself, the low-stock flag, the quantity changes and the target of the back arrow.
 * Editing and opening another item go through the right side panel. A deletion asks for
 * confirmation, inactivates the item, and then closes the panel or leaves the full page, depending
 * on where the page is shown.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { isNotFound } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { overviewPath } from '~/core/navigation/overview-path';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { LinkedTasksComponent } from '~/maintenance/shared/picker/linked-tasks-component';
import { isRunningLow, type RoomObject } from '~/models/room-object';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ImageViewerDirective } from '~/ui-kit/layout/image-viewer/image-viewer-directive';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { CustomValuesCardComponent } from '../shared/custom-values-card-component';
import { GenomeService } from '../shared/genome-service';
import { RoomObjectsService } from '../shared/room-objects-service';
import { ItemNotesComponent } from './item-notes-component';
import { ItemSummaryComponent } from './item-summary-component';

/**
 * An item with its tasks, notes, custom values and history. Parameters: `itemId`, `addressId`, `roomItemBackPage`
 * (where the arrow of a full page leads) and `cameFromRoute` (where a deletion leads).
 */
@Component({
  selector: 'app-item-details-page',
  imports: [
    AlertComponent,
    CardComponent,
    CustomValuesCardComponent,
    ErrorMessageComponent,
    ImageComponent,
    ImageViewerDirective,
    ItemNotesComponent,
    ItemSummaryComponent,
    LinkedTasksComponent,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './item-details-page.html',
  styleUrl: './item-details-page.scss',
})
export class ItemDetailsPage {
  private readonly params = inject(PageParams);
  private readonly genome = inject(GenomeService);
  private readonly items = inject(RoomObjectsService);
  private readonly confirmService = inject(ConfirmService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  protected readonly inPanel = inject(IN_PANEL);

  private readonly itemId = this.params.get('itemId');
  private readonly roomItemBackPage = this.params.get<string>('roomItemBackPage');

  /**
   * Without an id there is no source to read; the constructor then leads away from the page.
   */
  protected readonly stored = query(() => (this.itemId ? this.genome.roomObject(Number(this.itemId)) : null));
  /** Whether the item was deleted. The cache still holds it. */
  protected readonly isGone = computed(() => isNotFound(this.stored.error()));
  /**
   * Asks `isGone` before it reads the data, because the cached item outlives the deletion. After a
   * not-found answer the values below fall back: the item is not low and has no quantity changes.
   */
  protected readonly item = computed(() => (this.isGone() ? undefined : this.stored.data()));
  protected readonly isLow = computed(() => {
    const item = this.item();
    return !!item && isRunningLow(item);
  });
  /**
   * An entry that did not touch the quantity returns an empty array, which `flatMap` drops, so it
   * leaves no row. A pair of '5' and '3' becomes `from: 5, to: 3`.
   */
  protected readonly quantityChanges = computed(() =>
    (this.item()?.change_history ?? []).flatMap(({ data, recorded_by, local_change_date_and_time }) => {
      if (!data.current_quantity) return [];
      const [from, to] = data.current_quantity;
      return {
        from: Number(from),
        to: Number(to),
        name: recorded_by?.first_name ?? '',
        date: local_change_date_and_time.date,
      };
    }),
  );
  /**
   * The back page given as a parameter wins, then the overview of the property, and 'inventory'
   * comes last. Without an `addressId` parameter the property is known only once the item has
   * loaded, so the target can change at that moment.
   */
  protected readonly customBack = computed(() => {
    const addressId = this.params.get<number>('addressId') ?? this.item()?.address_id;
    return this.roomItemBackPage ?? (addressId ? overviewPath(addressId) : 'inventory');
  });
  protected readonly errorMessage = signal('');

  constructor() {
    if (!this.itemId) void this.navCtrl.navigateRoot('inventory');
  }

  protected goToEditItem({ id: itemId, consumable }: RoomObject): Promise<void> {
    // The add form serves for consumables too, because it updates when it is given an `itemId`.
    return consumable
      ? this.panel.navigateTo('add-item-form', { itemId, showConsumables: true })
      : this.panel.navigateTo('edit-room-item', { itemId });
  }

  /**
   * Hands on the back page of this page, so the arrow there leads to the same place as here and
   * not back to this item. If there is none, the other item's own `addressId` decides.
   */
  protected goToWarehouseItem({ id, address_id: addressId }: RoomObject): Promise<void> {
    return this.panel.navigateTo(`item-details/${id}`, {
      addressId,
      roomItemBackPage: this.roomItemBackPage,
    });
  }

  protected async deleteItem(): Promise<void> {
    // Held in a constant because the id and `consumable` are needed after the dialog, when
    // `this.item()` may already be undefined.
    const item = this.item();
    if (!item) return;
    // Removes the message of an earlier failed try before the dialog opens again.
    this.errorMessage.set('');
    const isDeleted = await this.confirmService.confirm({
      title: 'Delete item?',
      body: translate('Are you sure you want to delete {name}?', {
        name: item.model.name ?? translate('No Model Specified'),
      }),
      backText: 'Go Back',
      confirmText: 'Delete Item',
      isDestructive: true,
      confirmAction: () => this.items.inactivateRoomObject(item.id),
      onFailure: (message) => this.errorMessage.set(message),
    });
    if (!isDeleted) return;
    // Without `cameFromRoute`, a consumable leads to 'inventory' and another item to 'assets'.
    // This matters only for a full page: a panel just closes and leaves the page beneath it as it
    // is.
    const backPage = this.params.get<string>('cameFromRoute') ?? (item.consumable ? 'inventory' : 'assets');
    if (this.inPanel()) this.panel.closeRightSidePanel();
    else await this.panel.leavePage(this.params, { backPage });
  }
}
