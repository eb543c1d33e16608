/*
 * Shows the uploads waiting to go out with a message, and nothing while there are none. The list
 * is shared with the parent through a two-way model: a press on a button writes a shorter list
 * back, which the parent receives if it binds both ways. The uploaded file itself is left where it
 * is.
 */
import { Component, model } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { MessageAttachment } from './message-files';

/** The files that will go with a message, each with a button that takes it off. */
@Component({
  selector: 'app-pending-attachments',
  imports: [ImageComponent, TranslatePipe],
  template: `
    @if (files().length) {
      <ul>
        @for (file of files(); track file.url) {
          <li [class.chip]="!file.isImage">
            @if (file.isImage) {
              <img [src]="file.url" [alt]="file.filename" />
            } @else {
              <vesk-image class="no-margin" width="18" src="assets/svg/document-outline.svg" />
              <span>{{ file.filename }}</span>
            }
            <button
              type="button"
              [attr.aria-label]="'Remove {name}' | translate: { name: file.filename }"
              (click)="remove(file)"
            >
              <vesk-image class="no-margin" width="14" src="assets/svg/close.svg" />
            </button>
          </li>
        }
      </ul>
    }
  `,
  styleUrl: './pending-attachments-component.scss',
})
export class PendingAttachmentsComponent {
  readonly files = model.required<readonly MessageAttachment[]>();

  protected remove(file: MessageAttachment): void {
    // Compares objects, not addresses, and builds a new array, because a signal does not notice a
    // change inside the old one.
    this.files.update((all) => all.filter((other) => other !== file));
  }
}
