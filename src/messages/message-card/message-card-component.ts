import { booleanAttribute, Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { getAvatarGradient } from '~/core/util/avatar-gradient';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { ImagePreviewComponent } from '../attachments/image-preview-component';
import { canShowPicture } from '../shared/attachments/file-kinds';
import { filenameFromUrl } from '../shared/attachments/file-names';
import { MessageFiles } from '../shared/attachments/message-files';
import { MessageTextComponent } from '../shared/links/message-text-component';

const SHOWN_FILES = 4;

/**
 * A conversation in the list, with its last message. A press arrives as `click`, from the keyboard too.
 *
 *     <vesk-message-card [message]="row" [initials]="row.initials" [date]="row.date" (click)="open(row)" />
 */
@Component({
  selector: 'vesk-message-card',
  imports: [ImageComponent, ImagePreviewComponent, MessageTextComponent, TranslatePipe],
  templateUrl: './message-card-component.html',
  styleUrl: './message-card-component.scss',
  host: { '[class.unread]': 'isUnread()', '[class.selected]': 'isSelected()' },
})
export class MessageCardComponent {
  private readonly messageFiles = inject(MessageFiles);

  /** The name of the other side, and the text of the last message. */
  readonly message = input<{ displayName?: string; message?: string | null }>({});
  /** Initials with a digit or "+" mean that only a phone number is known. */
  readonly initials = input('');
  readonly date = input('');
  readonly isUnread = input(false, { transform: booleanAttribute });
  readonly isSelected = input(false, { transform: booleanAttribute });
  /** Only the type "call" has a mark. */
  readonly type = input('chat');
  readonly files = input<readonly string[] | null | undefined>([]);

  private readonly failedPictures = signal<readonly string[]>([]);

  protected readonly previewImageSrc = signal('');
  protected readonly gradient = computed(() => getAvatarGradient(this.initials()));
  protected readonly isUnknownNumber = computed(() => /[\d+]/.test(this.initials()));
  protected readonly moreFiles = computed(() => (this.files()?.length ?? 0) - SHOWN_FILES);
  protected readonly strip = computed(() =>
    (this.files() ?? []).slice(0, SHOWN_FILES).map((src) => ({
      src,
      name: filenameFromUrl(src),
      isPicture: canShowPicture(src) && !this.failedPictures().includes(src),
    })),
  );

  protected openFile(event: Event, { src, isPicture }: { src: string; isPicture: boolean }): void {
    event.stopPropagation();
    if (isPicture) this.previewImageSrc.set(src);
    else void this.messageFiles.open(src);
  }

  protected showAsFile(src: string): void {
    this.failedPictures.update((failed) => [...failed, src]);
  }
}
