import { Component, inject, signal } from '@angular/core';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { CameraProvider } from '~/core/media/camera-provider';
import { PickCancelled } from '~/core/media/file-picker-service';
import type { PickedFile } from '~/core/media/picked-file';
import { PageParams } from '~/core/navigation/page-params';
import { Handover } from '~/core/storage/handover';
import { PhotoList } from '~/properties/shared/photo-notes/photo-list';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { ToDosProvider } from '../shared/to-dos-provider';
import { cardOfPage } from './card-of-page';

/**
 * Adds photos with captions to a card. The page that opens this one picks the photos, and leaves them in `Handover`.
 * Parameters: `taskListId`, `addressId`, `roomId`, and `multiple` for more than one photo.
 */
@Component({
  selector: 'app-add-card-photo-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    InputComponent,
    PageComponent,
    TextComponent,
    TextareaComponent,
  ],
  templateUrl: './add-card-photo-page.html',
  styles: `
    @use '../lines';

    .photos {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(150px, 1fr));
      gap: 16px;
      align-items: start;
    }
    vesk-image {
      overflow: hidden;
      border-radius: var(--vesk-radius-sm);
    }
  `,
})
export class AddCardPhotoPage {
  private readonly toDos = inject(ToDosProvider);
  private readonly camera = inject(CameraProvider);
  private readonly page = cardOfPage('taskListId', 'addressId', 'roomId');

  protected readonly isMultiple = !!inject(PageParams).get('multiple');
  protected readonly photos = new PhotoList();
  protected readonly error = signal('');

  constructor() {
    this.photos.append(inject(Handover).take<PickedFile[]>('add-room-photo') ?? []);
  }

  protected readonly retake = () =>
    this.attempt(async () => {
      const files = this.isMultiple
        ? await this.camera.getMultipleImages(true)
        : [await this.camera.getImg(true)];
      if (files.length) this.photos.replace(files);
    });

  protected readonly save = () =>
    this.attempt(async () => {
      const { listId, addressId, cardId } = this.page;
      const readNotes = async () => (await this.page.readCards()).find(({ id }) => id === cardId)?.photos;
      await this.photos.saveFor([
        { type: 'group', objectId: cardId, addressId, folder: String(cardId), readNotes },
      ]);
      await this.toDos.refreshCards(listId);
      await this.page.returnToCard();
    });

  private async attempt(work: () => Promise<void>): Promise<void> {
    this.error.set('');
    try {
      await work();
    } catch (error) {
      if (!(error instanceof PickCancelled)) this.error.set(errorMessage(error));
    }
  }
}
