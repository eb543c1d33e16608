import { Component, computed, inject } from '@angular/core';
import { RecordMissingComponent } from '~/checklists/shared/record-missing-component';
import { ToDosProvider } from '~/checklists/shared/to-dos-provider';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { trimmed } from '~/core/forms/trimmed';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { RoomsService } from '~/inventory/shared/rooms-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { leavingRoom, requireParams } from './leaving';
import { floorItems, roomTypeItems } from './room-choices';
import { roomForm } from './room-form';

/** Renames, moves, retypes or deletes a room. Parameters: `addressId`, `roomId`, `cameFromBuildMap`. */
@Component({
  selector: 'app-edit-room-details-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    PageComponent,
    RecordMissingComponent,
    SelectComponent,
    TranslatePipe,
  ],
  templateUrl: './edit-room-details-page.html',
})
export class EditRoomDetailsPage {
  private readonly params = inject(PageParams);
  private readonly roomsService = inject(RoomsService);
  private readonly toDos = inject(ToDosProvider);
  private readonly confirmService = inject(ConfirmService);
  private readonly leave = leavingRoom();

  private readonly isNamed = requireParams('addressId', 'roomId');
  private readonly addressId = Number(this.params.get('addressId'));
  private readonly roomId = Number(this.params.get('roomId'));
  protected readonly rooms = query(() => (this.isNamed ? this.roomsService.rooms(this.addressId) : null));
  protected readonly room = computed(() => this.rooms.data()?.find(({ id }) => id === this.roomId));

  protected readonly floorSelectItems = computed(() => floorItems(this.room()?.floor ?? 1));
  protected readonly roomTypeSelectItems = computed(() => roomTypeItems(this.room()?.category ?? ''));
  protected readonly form = roomForm({ name: '', floor: null, category: '' });
  protected readonly submission = new Submission(this.form, () => {
    const room = this.room();
    return room && { ...room, floor: room.floor || null };
  });

  protected readonly updateRoom = this.submission.action(async (changes) => {
    await this.roomsService.updateRoom(this.addressId, this.roomId, trimmed(changes));
    await this.leave();
  });

  protected async deleteRoom(): Promise<void> {
    const isDeleted = await this.confirmService.confirm({
      title: 'Delete Room?',
      body: this.toDos
        .hasToDosIn(this.addressId, this.roomId)
        .then((hasToDos) =>
          hasToDos ? 'Its to-dos leave your checklists.' : 'Are you sure you want to delete this room?',
        ),
      backText: 'Go Back',
      confirmText: 'Delete Room',
      isDestructive: true,
      confirmAction: () => this.roomsService.deleteRoom(this.addressId, this.roomId),
      onFailure: (message) => this.submission.error.set(message),
    });
    if (isDeleted) await this.leave();
  }
}
