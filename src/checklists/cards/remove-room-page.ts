import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { RoomsService } from '~/inventory/shared/rooms-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { RecordMissingComponent } from '../shared/record-missing-component';
import { ToDosProvider } from '../shared/to-dos-provider';
import { cardOfPage } from './card-of-page';

/**
 * Takes the room `roomId` off the list `taskListId` or, with `isRemovingRoomFromAddress`, out of the property
 * `addressId`.
 */
@Component({
  selector: 'app-remove-room-page',
  imports: [ButtonComponent, PageComponent, RecordMissingComponent, TranslatePipe],
  template: `
    <app-page title="Remove Room" canGoBack>
      @if (room(); as room) {
        <vesk-button
          class="secondary full-width"
          [text]="'Delete {name}' | translate: { name: room.name }"
          (click)="deleteRoom()"
        />
      } @else {
        <app-record-missing [query]="isOfProperty ? propertyRooms : page.cards" />
      }
    </app-page>
  `,
})
export class RemoveRoomPage {
  private readonly toDos = inject(ToDosProvider);
  private readonly rooms = inject(RoomsService);
  private readonly confirmService = inject(ConfirmService);
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);

  protected readonly isOfProperty = !!this.params.get('isRemovingRoomFromAddress');
  protected readonly page = cardOfPage('roomId', this.isOfProperty ? 'addressId' : 'taskListId');
  protected readonly propertyRooms = query(() =>
    this.isOfProperty && this.page.addressId ? this.rooms.rooms(this.page.addressId) : null,
  );
  protected readonly room = computed(() =>
    this.isOfProperty
      ? this.propertyRooms.data()?.find(({ id }) => id === this.page.cardId)
      : this.page.card(),
  );

  protected async deleteRoom(): Promise<void> {
    const { listId, addressId, cardId } = this.page;
    const isDeleted = await this.confirmService.confirm({
      title: 'Delete Room?',
      body: 'This will delete the room from all To-Do lists. You will not be able to undo this action.',
      backText: 'Go Back',
      confirmText: 'Delete Room',
      isDestructive: true,
      confirmAction: () =>
        this.isOfProperty ? this.rooms.deleteRoom(addressId, cardId) : this.toDos.deleteGroup(listId, cardId),
    });
    if (!isDeleted) return;
    if (this.isOfProperty) await this.panel.returnTo(this.params, `edit-rooms/${addressId}`);
    else await this.page.returnToList();
  }
}
