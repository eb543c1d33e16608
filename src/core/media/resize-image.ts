import { parseDataUrl } from './data-url';

const MAX_SIDE = 1080;

/**
 * Limits a picture's longer side to 1080 px. Returns a data URL of the same picture type, or of `type` ("jpeg", "png");
 * of PNG if the browser can't write that.
 */
export async function resizeImage(dataUrl: string, type?: string, quality = 0.5): Promise<string> {
  const image = await load(dataUrl);
  const { width, height } = fit(image);
  return draw(image, width, height, width, height, typeOf(dataUrl, type), quality);
}

/** Like `resizeImage`, but cuts out a centred square. */
export async function cropImageSquare(dataUrl: string, type?: string): Promise<string> {
  const image = await load(dataUrl);
  const { width, height } = fit(image);
  const side = Math.min(width, height);
  return draw(image, width, height, side, side, typeOf(dataUrl, type));
}

async function load(dataUrl: string): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = dataUrl;
  try {
    await image.decode();
  } catch (error) {
    console.error('error on resize image', error);
    throw new Error('This picture could not be read.', { cause: error });
  }
  return image;
}

function fit({ naturalWidth, naturalHeight }: HTMLImageElement): { width: number; height: number } {
  const scale = Math.min(1, MAX_SIDE / Math.max(naturalWidth, naturalHeight));
  return { width: Math.round(naturalWidth * scale), height: Math.round(naturalHeight * scale) };
}

function draw(
  image: HTMLImageElement,
  width: number,
  height: number,
  canvasWidth: number,
  canvasHeight: number,
  type: string,
  quality?: number,
): string {
  const canvas = document.createElement('canvas');
  canvas.width = canvasWidth;
  canvas.height = canvasHeight;
  canvas
    .getContext('2d')
    ?.drawImage(image, (canvasWidth - width) / 2, (canvasHeight - height) / 2, width, height);
  return canvas.toDataURL(type, quality);
}

function typeOf(dataUrl: string, type?: string): string {
  const mediaType = type ? `image/${type}` : (parseDataUrl(dataUrl)?.type ?? '');
  return /hei[cf]/.test(mediaType) ? 'image/jpeg' : mediaType;
}
