import { Component, input } from '@angular/core';
import type { PhotoNote } from '~/models/photo-note';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import type { ListEditing } from '../editing/list-editing';
import type { TextDraft } from '../editing/text-draft';
import { EditorFrameComponent } from './editor-frame-component';

/** Edits a text of a card, or the caption of `photo`. Closing it saves nothing. */
@Component({
  selector: 'app-text-editor',
  imports: [EditorFrameComponent, InputComponent, SmallButtonComponent, TextareaComponent],
  template: `
    <app-editor-frame
      canClose
      [heading]="photo() ? 'Edit Photo' : 'Edit Note'"
      [draft]="draft()"
      (closed)="close()"
    >
      @if (photo(); as photo) {
        <img alt="" [src]="photo.photo_url" />
        <vesk-input label="Caption" [form]="draft().text" />
      } @else {
        <vesk-textarea label="Enter text (supports **bold**, _italic_, [links](url))" [form]="draft().text" />
      }
      <ng-container footer>
        <vesk-small-button danger text="Delete" image="assets/svg/trash.svg" (buttonClick)="delete()" />
        <vesk-small-button primary text="Save" image="assets/svg/checkmark.svg" (buttonClick)="save()" />
      </ng-container>
    </app-editor-frame>
  `,
  styles: `
    img {
      max-width: 100%;
      max-height: 280px;
      border-radius: var(--vesk-radius-sm);
    }
  `,
})
export class TextEditorComponent {
  readonly draft = input.required<TextDraft>();
  readonly photo = input<PhotoNote | null>(null);
  readonly editing = input.required<ListEditing>();

  protected close(): void {
    const { photos, texts } = this.editing();
    (this.photo() ? photos : texts).edited.drop(this.draft());
  }

  protected save(): Promise<void> {
    const { photos, texts } = this.editing();
    return this.photo() ? photos.savePhotoCaption(this.draft()) : texts.saveTextItem(this.draft());
  }

  protected delete(): Promise<void> {
    const { photos, texts } = this.editing();
    return this.photo() ? photos.deletePhotoItem(this.draft()) : texts.deleteTextItem(this.draft());
  }
}
