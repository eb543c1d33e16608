import {
  Component,
  booleanAttribute,
  Injector,
  afterNextRender,
  inject,
  input,
  model,
  viewChild,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { SaveQueue } from '~/core/data/save-queue';
import { LoggerService } from '~/core/events/logger-service';
import { Loading } from '~/core/loading/loading';
import type { UploadResult } from '~/core/media/aws-service';
import { PickCancelled } from '~/core/media/file-picker-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { PhotoNote } from '~/models/photo-note';
import { PhotoNotesService } from '~/properties/shared/photo-notes/photo-notes-service';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { CarrouselComponent } from '~/ui-kit/layout/carrousel/carrousel-component';
import { CarrouselDirective } from '~/ui-kit/layout/carrousel/carrousel-directive';
import { PhotoNoteComponent } from '~/ui-kit/layout/photo-note/photo-note-component';
import { InstructionsService } from './instructions-service';
import { PhotoCaptureService, type PhotoPlace } from './photo-capture-service';

type TempPhoto = UploadResult & Pick<PhotoNote, 'photo_url' | 'photo_note_caption'>;
export type CarouselPhoto = Pick<PhotoNote, 'id' | 'photo_url' | 'photo_note_caption'> | TempPhoto;

/**
 * The photos of a to-do or a room, or a property's photos of one kind. Captions save themselves. The page around it has
 * the button that adds a photo:
 *
 *     <app-photo-notes-carousel #photos type="access" [params]="{ addressId }" [photos]="notes()" />
 *     <vesk-text actionBody="Add Photo" (action)="photos.addPhoto()" />
 */
@Component({
  selector: 'app-photo-notes-carousel',
  imports: [
    CarrouselComponent,
    CarrouselDirective,
    FormsModule,
    PhotoNoteComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  templateUrl: './photo-notes-carousel-component.html',
  styleUrl: './photo-notes-carousel-component.scss',
})
export class PhotoNotesCarouselComponent {
  private readonly capture = inject(PhotoCaptureService);
  private readonly injector = inject(Injector);
  private readonly instructions = inject(InstructionsService);
  private readonly logger = inject(LoggerService);
  private readonly photoNotes = inject(PhotoNotesService);
  private readonly util = inject(UtilService);

  readonly photos = model<readonly CarouselPhoto[]>([]);
  /** "task", "room", or a kind of the property's own photos. */
  readonly type = input.required<string>();
  readonly params = input.required<PhotoPlace>();
  readonly noEdit = input(false, { transform: booleanAttribute });
  /** If set, new photos are only uploaded, until the page calls `assignTempPhotos`. */
  readonly tempPhotos = input(false, { transform: booleanAttribute });

  private readonly carrousel = viewChild(CarrouselComponent);
  private readonly captions = new SaveQueue(
    (text: string, id) => this.photoNotes.photoCaption(Number(id), text),
    500,
  );

  protected keyOf(photo: CarouselPhoto): string | number {
    return 'id' in photo ? photo.id : photo.Key;
  }

  protected setCaption(photo: CarouselPhoto, photo_note_caption: string): void {
    this.replace(photo, [{ ...photo, photo_note_caption }]);
    if ('id' in photo) this.captions.push(photo_note_caption, photo.id);
  }

  addPhoto(): Promise<void> {
    return this.add().catch((error: unknown) => this.fail(error, 'take-photo-note-error'));
  }

  fileChosen(file: File): Promise<void> {
    return this.add(file).catch((error: unknown) => this.fail(error, 'file-picker-error'));
  }

  @Loading()
  private async add(file?: File): Promise<void> {
    if (this.tempPhotos()) return this.addTempPhoto(file);
    await this.capture.addPhotoNote(this.type(), this.params(), file);
    await this.updatePhotos();
    this.showLast();
  }

  async addTempPhoto(file?: File): Promise<void> {
    const upload = await this.capture.addTempPhoto(this.params().addressId, file);
    this.photos.update((photos) => [...photos, { ...upload, photo_note_caption: null }]);
    this.showLast();
  }

  /** Turns each temporary photo into a note with its caption. If this fails, the next call goes on with the rest. */
  async assignTempPhotos(): Promise<void> {
    for (const photo of this.photos()) {
      if ('id' in photo) continue;
      this.replace(photo, [
        await this.capture.attach(this.type(), this.params(), photo, photo.photo_note_caption),
      ]);
    }
  }

  async updatePhotos(): Promise<void> {
    await this.captions.flush();
    this.photos.set(await this.instructions.getPhotos(this.type(), this.params()));
  }

  async confirmDeletePhoto(index: number): Promise<void> {
    const answer = await this.util.showAlert('Delete Photo?', '', true, [
      { text: 'Go back', role: 'cancel' },
      { text: 'Delete', role: 'confirm' },
    ]);
    if (answer !== 'confirm') return;
    await this.deletePhoto(index).catch((error: unknown) => this.fail(error, 'delete-photo-note-error'));
  }

  @Loading()
  async deletePhoto(index: number): Promise<void> {
    const photo = this.photos()[index];
    if (!photo) return;
    if (index && index === this.photos().length - 1) await this.carrousel()?.slideTo(index - 1);
    if ('id' in photo) {
      await this.captions.flush();
      await this.photoNotes.deletePhotoNotes(photo.id);
    }
    this.replace(photo, []);
  }

  // The next four methods do not change what the carousel shows.

  takeTodoPhoto(): Promise<PhotoNote> {
    return this.capture.addPhotoNote('task', this.params());
  }

  takeAddressPhoto(): Promise<PhotoNote> {
    return this.capture.addPhotoNote(this.type(), this.params());
  }

  takeRoomPhoto(): Promise<PhotoNote> {
    return this.capture.addPhotoNote('room', this.params());
  }

  addRoomPhoto(room: { id: number }): void {
    this.capture.addPhotoNote('room', { ...this.params(), roomId: room.id }).catch(() => undefined);
  }

  private replace(photo: CarouselPhoto, by: CarouselPhoto[]): void {
    this.photos.update((all) =>
      all.flatMap((other) => (this.keyOf(other) === this.keyOf(photo) ? by : [other])),
    );
  }

  private showLast(): void {
    afterNextRender(() => void this.carrousel()?.slideTo(this.photos().length - 1), {
      injector: this.injector,
    });
  }

  private async fail(error: unknown, label: string): Promise<void> {
    if (error instanceof PickCancelled) return;
    this.logger.error(error, label);
    await this.capture.handleError();
  }
}
