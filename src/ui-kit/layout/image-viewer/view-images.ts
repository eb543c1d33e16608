import type { ModalService } from '~/core/modal/modal-service';
import type { ViewedImage } from './image-gallery-directive';

/** Opens the viewer at one of these photos. Resolves when it has closed. */
export async function viewImages(modals: ModalService, images: ViewedImage[], index = 0): Promise<void> {
  await modals.open(
    import('./image-viewer-component').then((m) => m.ImageViewerComponent),
    { label: 'Photo', params: { images, index }, frame: false },
  );
}
