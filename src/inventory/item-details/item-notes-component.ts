/*
 * Lists the notes of an item and sends new ones through `ItemNotesService`, which puts them under
 * the same query key that this list reads. Texts go through a `SingleCreation`, photos straight to
 * the service. A failed text is reported and thrown on, a failed photo is only reported, and a
 * cancelled pick stays silent.
 */
import { Component, inject, input, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { SingleCreation } from '~/core/data/single-creation';
import { nameOf } from '~/core/format/name-of';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { CameraProvider } from '~/core/media/camera-provider';
import { PickCancelled } from '~/core/media/file-picker-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { MessageInputComponent } from '~/ui-kit/elements/message-input/message-input-component';
import { ImageViewerDirective } from '~/ui-kit/layout/image-viewer/image-viewer-directive';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { type ItemNote, ItemNotesService } from './item-notes-service';

/** The texts and photos that were added to an item. */
@Component({
  selector: 'app-item-notes',
  imports: [
    AlertComponent,
    FormDirective,
    ImageViewerDirective,
    LoadErrorComponent,
    MessageInputComponent,
    ParseDateTimePipe,
    TranslatePipe,
  ],
  template: `
    @if (notes.data(); as notes) {
      @for (entry of notes; track entry.type + entry.id) {
        <vesk-alert>
          <p class="author body-inline">
            <b>{{ getNoteUserDisplay(entry) }}</b>
            <span class="small-body-inline">{{
              entry.created_at | parseDateTime: 'MMM d, h:mm a' : 'local'
            }}</span>
          </p>
          @if (entry.type === 'photo') {
            <img [alt]="'Photo' | translate" [src]="entry.content" [veskImageViewer]="entry.content" />
          } @else {
            <p class="body-inline">{{ entry.content }}</p>
          }
        </vesk-alert>
      } @empty {
        <span class="small-body-inline">{{
          'Add warranty, receipt, repair note, and anything!' | translate
        }}</span>
      }
    } @else {
      <vesk-load-error [query]="notes" />
    }
    <form [veskForm]="submission">
      <vesk-message-input
        placeholder="Add a note..."
        [form]="note"
        [leftIconAction]="sendAttachment"
        [rightIconAction]="sendNote"
        [isSendingMessage]="isSendingNote()"
      />
    </form>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 8px;
    }

    p {
      margin: 0;
      overflow-wrap: anywhere;
      white-space: pre-line;
    }

    .author {
      display: flex;
      align-items: baseline;
      gap: 8px;
      margin-bottom: 4px;
    }

    img {
      display: block;
      max-width: min(200px, 100%);
      max-height: 240px;
      border-radius: var(--vesk-radius-sm);
    }
  `,
})
export class ItemNotesComponent {
  private readonly itemNotes = inject(ItemNotesService);
  private readonly client = inject(ClientService);
  private readonly camera = inject(CameraProvider);
  private readonly util = inject(UtilService);

  readonly itemId = input.required<number>();

  /**
   * Needed only to recognise the user's own notes. Until it is read, older notes of the user carry
   * the author's name.
   */
  private readonly me = query(() => this.client.me);
  /**
   * The input is read inside the function because a required input has no value yet while the
   * class is being constructed.
   */
  protected readonly notes = query(() => this.itemNotes.notes(this.itemId()));
  protected readonly note = new FormControl('');
  protected readonly submission = new Submission(new FormGroup({ note: this.note }));
  protected readonly isSendingNote = signal(false);

  constructor() {
    keepEntered(this.submission.form);
  }

  /**
   * An author id counts only together with the type 'CustomerMember', as the same number under
   * another type is someone else. Without the `!!myId` check, a note without an author id would
   * match a user who is not loaded yet and show as 'You'.
   */
  protected getNoteUserDisplay({ isJustSent, created_by_type, created_by_id, user }: ItemNote): string {
    const myId = this.me.data()?.current_user.id;
    if (isJustSent || (created_by_type === 'CustomerMember' && !!myId && created_by_id === myId))
      return translate('You');
    return user?.first_name ? nameOf(user) : translate('User');
  }

  /**
   * Turns a stored note into the same pair that `sendNote` passes to `save`: a text 'Filter
   * changed' gives 'text' and 'Filter changed'. Both places must keep the same members in the same
   * order, or a stored note would not match the one being sent.
   */
  private readonly creation = new SingleCreation(
    () => this.itemNotes.notes(this.itemId()),
    ({ type, content }) => [type, content],
  );

  /**
   * An arrow function, since the template hands it over as a value and it would otherwise lose
   * `this`.
   */
  protected readonly sendNote = async () => {
    const text = this.note.value?.trim();
    // Blank text ends here, before the sending state is set.
    if (!text) return;
    this.isSendingNote.set(true);
    try {
      await this.creation.save(['text', text], { create: () => this.itemNotes.addText(this.itemId(), text) });
    } catch (error) {
      this.util.showError('Failed to add note. Please try again.');
      // Thrown on after the message, so that the caller also learns that the text was not sent.
      // The `finally` block ends the sending state in either case.
      throw error;
    } finally {
      this.isSendingNote.set(false);
    }
  };

  protected readonly sendAttachment = async () => {
    try {
      // The item id is read before the camera opens, so the photo goes to the item that was shown
      // at that moment. A cancelled pick rejects before `addPhoto` is called, so nothing is
      // uploaded.
      await this.itemNotes.addPhoto(this.itemId(), await this.camera.getImg());
    } catch (error) {
      if (!(error instanceof PickCancelled)) this.util.showError('Failed to upload photo. Please try again.');
    }
  };
}
