import { Component, computed, inject, signal } from '@angular/core';
import { SaveQueue } from '~/core/data/save-queue';
import { errorMessage, isSignedOut } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { CameraProvider } from '~/core/media/camera-provider';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { Handover } from '~/core/storage/handover';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { ToDo } from '~/models/to-do-card';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { DragDropItemDirective } from '~/ui-kit/layout/drag-drop/drag-drop-item-directive';
import { DragDropListComponent } from '~/ui-kit/layout/drag-drop/drag-drop-list-component';
import { FabButtonComponent } from '~/ui-kit/layout/fab/fab-button-component';
import { FabComponent } from '~/ui-kit/layout/fab/fab-component';
import { FabListComponent } from '~/ui-kit/layout/fab/fab-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { important, isVideoToDo } from '../card-items';
import { RecordMissingComponent } from '../shared/record-missing-component';
import { ToDosProvider } from '../shared/to-dos-provider';
import { inOrder } from '../to-dos/item-order';
import { cardOfPage } from './card-of-page';
import { PhotoSlidesComponent } from './photo-slides-component';
import { ToDoDetailsComponent } from './to-do-details-component';

const OPENS_NOTHING: unknown[] = ['take_before_photo', 'take_after_photo'];

/** A card of a checklist with its photos and to-dos. Parameters: `taskListId`, `addressId`, `roomId`. */
@Component({
  selector: 'app-card-page',
  imports: [
    CardButtonComponent,
    CardComponent,
    DragDropItemDirective,
    DragDropListComponent,
    ErrorMessageComponent,
    FabButtonComponent,
    FabComponent,
    FabListComponent,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    PhotoSlidesComponent,
    PlaceholderCardsComponent,
    RecordMissingComponent,
    TextComponent,
    ToDoDetailsComponent,
    ToggleComponent,
    TranslatePipe,
  ],
  templateUrl: './card-page.html',
  styles: `
    @use '../lines';

    // Leaves room for the floating button.
    .fields {
      padding-bottom: 72px;
    }

    .item {
      margin-bottom: 8px;
    }
  `,
})
export class CardPage {
  private readonly toDos = inject(ToDosProvider);
  private readonly panel = inject(RightSidePanelService);
  private readonly confirmService = inject(ConfirmService);
  private readonly camera = inject(CameraProvider);
  private readonly handover = inject(Handover);
  protected readonly inPanel = inject(IN_PANEL);

  protected readonly page = cardOfPage('taskListId', 'addressId', 'roomId');
  protected readonly editPrio = signal(false);
  protected readonly error = signal('');
  protected readonly important = important;

  /** The to-dos' ids in their new order, until the back end has answered. */
  private readonly dropped = signal<readonly number[] | undefined>(undefined);
  private readonly tasks = computed(() =>
    inOrder(this.page.card()?.tasks ?? [], this.dropped(), ({ id }) => id),
  );
  protected readonly listed = computed(() => this.tasks().filter((toDo) => !isVideoToDo(toDo)));
  protected readonly order = new SaveQueue((ids: number[]) => this.saveOrder(ids), 0);

  /** Saves the new order. Video to-dos, which are not listed, keep their places. */
  protected reorder(moved: readonly ToDo[]): void {
    const next = [...moved];
    const ids = this.tasks().map((toDo) => (isVideoToDo(toDo) ? toDo : (next.shift() ?? toDo)).id);
    this.dropped.set(ids);
    this.order.push(ids);
  }

  protected open({ id, task_type }: ToDo): void {
    if (this.editPrio() || OPENS_NOTHING.includes(task_type)) return;
    void this.panel.navigateTo('add-to-do', { ...this.page.values, toDoId: id });
  }

  protected addToDo(): Promise<void> {
    return this.panel.navigateTo('add-to-do', this.page.values);
  }

  protected editInfo(): Promise<void> {
    return this.panel.navigateTo('edit-room-info', this.page.values);
  }

  @Loading({ bar: true })
  protected async addPhotos(): Promise<void> {
    this.handover.hold('add-room-photo', await this.camera.getMultipleImages(true));
    await this.panel.navigateTo('add-room-photo', { ...this.page.values, multiple: true });
  }

  protected async deleteCard(): Promise<void> {
    const isDeleted = await this.confirmService.confirm({
      title: 'Delete Card?',
      body: 'This will delete the card from all checklists. You will not be able to undo this action.',
      backText: 'Go Back',
      confirmText: 'Confirm',
      isDestructive: true,
      confirmAction: () => this.toDos.deleteGroup(this.page.listId, this.page.cardId),
      onFailure: (message) => this.error.set(message),
    });
    if (isDeleted) await this.page.returnToList();
  }

  private async saveOrder(ids: number[]): Promise<void> {
    this.error.set('');
    try {
      await this.toDos.updateToDoOrder(this.page.listId, this.page.cardId, ids);
    } catch (error) {
      // The queue saves the order after the next sign-in.
      if (isSignedOut(error)) throw error;
      this.error.set(errorMessage(error));
    }
    if (this.dropped() === ids) this.dropped.set(undefined);
  }
}
