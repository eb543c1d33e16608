import { toDataUrl } from '~/core/media/data-url';
import { readExif } from '~/core/media/photo-exif';
import type { MediaKind, PickedMedia } from './picked-media';

const MOST_FILES = 10;
const LONGEST_VIDEO_SECONDS = 180;
const PHOTO_TYPES = ['image/jpeg', 'image/jpg', 'image/png', 'image/heic', 'image/heif'];

/** Reads the picked files. If one is refused, all are, and the message of the error tells the person why. */
export async function readPickedMedia(files: readonly File[], kind: MediaKind): Promise<PickedMedia[]> {
  if (files.length > MOST_FILES) {
    throw new Error(`You can only upload a maximum of ${MOST_FILES} files at once.`);
  }
  if (kind === 'video') return Promise.all(files.map(readVideo));
  if (!files.every(({ type }) => PHOTO_TYPES.includes(type))) {
    throw new Error(`Please upload a file with one of the following types: ${PHOTO_TYPES.join(', ')}`);
  }
  return Promise.all(files.map(readPhoto));
}

async function readPhoto(file: File): Promise<PickedMedia> {
  const [url, exif] = await Promise.all([toDataUrl(file), readExif(file)]);
  return { uuid: crypto.randomUUID(), url: withoutHeic(url), file, mediaType: 'photo', exif };
}

async function readVideo(file: File): Promise<PickedMedia> {
  if (!file.type.includes('video')) throw new Error('Please upload a video file');
  if ((await secondsOf(file)) > LONGEST_VIDEO_SECONDS) {
    throw new Error('Please upload a file shorter than 3 minutes.');
  }
  return { uuid: crypto.randomUUID(), url: null, file, mediaType: 'video' };
}

/** Only labels a HEIC photo as a JPEG. The upload converts it. */
export function withoutHeic(dataUrl: string): string {
  return dataUrl.replace(/^(data:[^;,]*)heic/, '$1jpeg');
}

/** The length of a video, or 0 if this browser cannot play it. */
function secondsOf(file: File): Promise<number> {
  const video = document.createElement('video');
  video.preload = 'metadata';
  video.src = URL.createObjectURL(file);
  return new Promise<number>((resolve) => {
    video.onloadedmetadata = () => resolve(video.duration);
    video.onerror = () => resolve(0);
  }).finally(() => URL.revokeObjectURL(video.src));
}
