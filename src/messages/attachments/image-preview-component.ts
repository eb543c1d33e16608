import { Component, DestroyRef, effect, inject, input, output, untracked } from '@angular/core';
import { ModalService } from '~/core/modal/modal-service';
import { viewImages } from '~/ui-kit/layout/image-viewer/view-images';

/** A picture as large as the window allows: `<app-image-preview [imageSrc]="shown()" (dismiss)="shown.set('')" />`. */
@Component({ selector: 'app-image-preview', template: '', host: { hidden: '' } })
export class ImagePreviewComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly modals = inject(ModalService);

  /** The preview opens when this picture is set. */
  readonly imageSrc = input.required<string>();
  readonly dismiss = output<void>();

  constructor() {
    effect(() => {
      const src = this.imageSrc();
      if (src) untracked(() => void this.show(src));
    });
  }

  private async show(src: string): Promise<void> {
    await viewImages(this.modals, [{ src, alt: '' }]);
    if (!this.destroyRef.destroyed) this.dismiss.emit();
  }
}
