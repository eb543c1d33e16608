import { throwPickFailure } from '~/core/media/camera-provider';
import type { MediaKind } from './picked-media';

/** Photos or videos of the phone's library, as the files that a browser would give. */
export async function libraryFiles(kind: MediaKind, limit: number): Promise<File[]> {
  const { Camera, MediaTypeSelection } = await import('@capacitor/camera');
  const { results } = await Camera.chooseFromGallery({
    mediaType: kind === 'photo' ? MediaTypeSelection.Photo : MediaTypeSelection.Video,
    allowMultipleSelection: limit > 1,
    limit,
    includeMetadata: true,
  }).catch(throwPickFailure);
  return Promise.all(
    results.map(async ({ webPath = '', metadata }) => {
      const content = await (await fetch(webPath)).blob();
      return new File([content], webPath.split('/').at(-1) ?? kind, {
        type: content.type || (kind === 'photo' ? 'image/jpeg' : 'video/mp4'),
        lastModified: metadata?.creationDate ? Date.parse(metadata.creationDate) : Date.now(),
      });
    }),
  );
}
