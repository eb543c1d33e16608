import { Component, computed, DestroyRef, ElementRef, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { isProviderHosted, webUrl } from '../shared/attachments/file-kinds';
import { filenameFromUrl } from '../shared/attachments/file-names';
import { MessageFiles } from '../shared/attachments/message-files';

/** A message's picture, which is loaded only shortly before it comes into sight. */
@Component({
  selector: 'app-attached-picture',
  imports: [ImageComponent, TranslatePipe],
  templateUrl: './attached-picture-component.html',
  styleUrl: './attached-picture-component.scss',
  host: { '[class.loaded]': 'isLoaded()' },
})
export class AttachedPictureComponent {
  protected readonly files = inject(MessageFiles);

  readonly src = input.required<string>();
  readonly canSave = input.required<boolean>();
  readonly pressed = output<void>();
  /** Emits if the file is gone, or is not a picture. */
  readonly failed = output<void>();

  protected readonly isNear = signal(false);
  protected readonly isLoaded = signal(false);
  protected readonly name = computed(() => filenameFromUrl(this.src()));
  protected readonly offer = computed(() => {
    if (!this.canSave() || !webUrl(this.src())) return null;
    return isProviderHosted(this.src()) ? 'open' : 'download';
  });

  constructor() {
    // The first margin is the window's, the second that of the scrolling list.
    const margins = { rootMargin: '200px 0px', scrollMargin: '200px 0px' };
    const watch = new IntersectionObserver((entries) => {
      if (!entries.some((entry) => entry.isIntersecting)) return;
      this.isNear.set(true);
      watch.disconnect();
    }, margins);
    watch.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
    inject(DestroyRef).onDestroy(() => watch.disconnect());
  }
}
