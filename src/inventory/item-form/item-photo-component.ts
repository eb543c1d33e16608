import { Component, computed, inject, input, output } from '@angular/core';
import { CameraProvider } from '~/core/media/camera-provider';
import { PickCancelled } from '~/core/media/file-picker-service';
import type { PickedFile } from '~/core/media/picked-file';
import { UtilService } from '~/core/util/util-service';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/** The address of a stored photo, a photo that was just taken, or none. */
export type ItemPhoto = string | PickedFile | null;

/** An item's photo in a form, with the ways to take and to remove it. */
@Component({
  selector: 'app-item-photo',
  imports: [TextComponent],
  template: `
    @if (address(); as address) {
      <img alt="" [src]="address" />
      <vesk-text class="red" actionBody="Remove Photo" (action)="changed.emit(null)" />
    } @else {
      <vesk-text class="link" actionBody="Add Photo" (action)="takePhoto()" />
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: start;
      gap: 8px;
    }

    img {
      max-width: 200px;
      border-radius: var(--vesk-radius-md);
    }
  `,
})
export class ItemPhotoComponent {
  private readonly camera = inject(CameraProvider);
  private readonly util = inject(UtilService);

  readonly photo = input.required<ItemPhoto>();
  readonly changed = output<ItemPhoto>();

  protected readonly address = computed(() => {
    const photo = this.photo();
    return typeof photo === 'string' ? photo : photo?.dataUrl;
  });

  protected async takePhoto(): Promise<void> {
    try {
      this.changed.emit(await this.camera.getImg(true));
    } catch (error) {
      if (!(error instanceof PickCancelled)) this.util.showError('Error uploading photo. Please try again.');
    }
  }
}
