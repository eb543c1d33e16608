import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../../elements/image/image-component';
import { LoaderComponent } from '../loader/loader-component';
import type { ViewedImage } from './image-gallery-directive';

const SWIPE_WIDTH = 50;

/** Photos as large as the window allows, opened by `veskImageViewer`. Arrow keys and swipes step through them. */
@Component({
  selector: 'vesk-image-viewer',
  imports: [ImageComponent, LoaderComponent, TranslatePipe],
  templateUrl: './image-viewer-component.html',
  styleUrl: './image-viewer-component.scss',
  host: {
    '(click)': 'closeBeside($event)',
    '(keydown.arrowLeft)': 'step(-1)',
    '(keydown.arrowRight)': 'step(1)',
    '(touchstart)': 'startSwipe($event)',
    '(touchend)': 'endSwipe($event)',
  },
})
export class ImageViewerComponent {
  private readonly params = inject(PageParams);

  protected readonly modal = inject(ModalRef);
  protected readonly images = this.params.get<ViewedImage[]>('images') ?? [];
  protected readonly index = signal(this.params.get<number>('index') ?? 0);
  protected readonly image = computed(() => this.images[this.index()]);
  protected readonly neighbours = computed(() =>
    [this.images[this.index() - 1], this.images[this.index() + 1]].filter((image) => !!image),
  );
  protected readonly state = linkedSignal<ViewedImage | undefined, 'loading' | 'shown' | 'failed'>({
    source: this.image,
    computation: () => 'loading',
  });
  private swipeStart = 0;

  protected step(by: 1 | -1): void {
    if (this.index() + by in this.images) this.index.update((index) => index + by);
  }

  protected startSwipe(event: TouchEvent): void {
    this.swipeStart = fingerPosition(event);
  }

  protected endSwipe(event: TouchEvent): void {
    const way = fingerPosition(event) - this.swipeStart;
    // Stays at an enlarged photo, which the finger moves.
    if (Math.abs(way) > SWIPE_WIDTH && visualViewport?.scale === 1) this.step(way > 0 ? -1 : 1);
  }

  protected closeBeside(event: Event): void {
    if (event.target === event.currentTarget) this.modal.close();
  }
}

function fingerPosition(event: TouchEvent): number {
  return event.changedTouches.item(0)?.clientX ?? 0;
}
