import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { PickCancelled } from '~/core/media/file-picker-service';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { saveFile } from '~/core/util/save-file';
import { UtilService } from '~/core/util/util-service';
import { CarrouselComponent } from '../../layout/carrousel/carrousel-component';
import { CarrouselDirective } from '../../layout/carrousel/carrousel-directive';
import { uniqueFieldId } from '../form-field/unique-field-id';
import { ImageComponent } from '../image/image-component';
import { libraryFiles } from './library-files';
import type { PickedMedia } from './picked-media';
import { readPickedMedia } from './read-picked-media';

/** Lets the person pick photos or videos, and shows those that the page has. The page uploads what was picked. */
@Component({
  selector: 'vesk-file-upload',
  imports: [CarrouselComponent, CarrouselDirective, ImageComponent, TranslatePipe],
  templateUrl: './file-upload-component.html',
  styleUrl: './file-upload-component.scss',
})
export class FileUploadComponent {
  private readonly util = inject(UtilService);

  /** "image/*" for photos, "video/mp4" for videos. */
  readonly accept = input('image/*');
  readonly multiple = input(true, { transform: booleanAttribute });
  readonly label = input('Choose a file');
  readonly showTextLink = input(false, { transform: booleanAttribute });
  readonly textLinkClass = input('');
  readonly images = input<readonly PickedMedia[] | null>([]);
  readonly showPreview = input(true, { transform: booleanAttribute });
  readonly showUploadButton = input(true, { transform: booleanAttribute });
  readonly showDeleteButton = input(true, { transform: booleanAttribute });
  readonly showDownloadButton = input(true, { transform: booleanAttribute });
  readonly slidesPerView = input(2.4);
  readonly autoAdjustSlides = input(true, { transform: booleanAttribute });
  readonly id = input(uniqueFieldId());

  readonly addedImagesChange = output<PickedMedia[]>();
  readonly removedImageChange = output<{ index: number; image: PickedMedia }>();
  /** Emits why nothing was picked. The page need not show this: the person already knows. */
  readonly fileError = output<unknown>();

  protected readonly isPhoneApp = this.util.isCordova();
  protected readonly kind = computed(() => (this.accept().includes('video') ? 'video' : 'photo'));
  protected readonly canDownload = computed(
    () => this.showDownloadButton() && !this.isPhoneApp && this.kind() === 'photo',
  );
  protected readonly columns = computed(() => {
    const count = this.images()?.length ?? 0;
    if (count < 2) return 1;
    if (!this.autoAdjustSlides()) return this.slidesPerView();
    return count === 2 ? 2 : 2.4;
  });

  protected readonly download = pressAction(async ({ url }: PickedMedia) => {
    const photo = await fetch(url ?? '');
    if (!photo.ok) throw new Error('This file could not be read.');
    await saveFile(`photo-${Date.now()}.jpeg`, await photo.blob());
  }, 5000);

  protected async pickInBrowser(box: HTMLInputElement) {
    await this.read([...(box.files ?? [])]);
    // Lets the browser report a new pick of the same files.
    box.value = '';
  }

  protected async pickInPhoneApp() {
    const limit = this.multiple() && this.kind() === 'photo' ? 10 : 1;
    await this.read(libraryFiles(this.kind(), limit));
  }

  protected captions({ category, uploadedBy, uploadedAt, location }: PickedMedia) {
    const lines = {
      Category: category,
      'Uploaded by': uploadedBy,
      Timestamp: uploadedAt,
      Location: location,
    };
    return Object.entries(lines).filter(([, text]) => text);
  }

  private async read(files: File[] | Promise<File[]>) {
    try {
      const picked = await readPickedMedia(await files, this.kind());
      if (picked.length) this.addedImagesChange.emit(picked);
    } catch (error) {
      if (!(error instanceof PickCancelled)) this.util.showInfo(errorMessage(error));
      this.fileError.emit(error);
    }
  }
}
