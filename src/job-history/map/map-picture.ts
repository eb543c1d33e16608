import type { Map as LibraryMap } from 'maplibre-gl';
import { picture } from '~/ui-kit/elements/image/picture';

const SCALE = 2;

/** A marker for the map. Its icon is a mask, and so takes the colours of the look. */
export function markerElement(icon: string, label: string): HTMLElement {
  const { url, tone } = picture(icon);
  const marker = document.createElement('div');
  marker.role = 'button';
  marker.className = `marker ${tone ?? ''}`;
  marker.ariaLabel = label;
  const glyph = marker.appendChild(document.createElement('span'));
  glyph.dataset['url'] = url;
  glyph.style.maskImage = `url(${JSON.stringify(url)})`;
  return marker;
}

/** Draws the shown map with its markers, as a PNG data URL. Rejects if the browser protects its pixels. */
export async function pictureOfMap(map: LibraryMap): Promise<string> {
  const frame = map.getContainer().getBoundingClientRect();
  const pen = penFor(frame.width, frame.height);
  pen.drawImage(map.getCanvas(), 0, 0, frame.width, frame.height);
  for (const glyph of map.getContainer().querySelectorAll<HTMLElement>('.marker > span')) {
    await drawMarker(pen, glyph, frame).catch(() => undefined);
  }
  return pen.canvas.toDataURL('image/png');
}

async function drawMarker(pen: CanvasRenderingContext2D, glyph: HTMLElement, frame: DOMRect): Promise<void> {
  const icon = new Image();
  icon.src = glyph.dataset['url'] ?? '';
  await icon.decode();

  const marker = glyph.parentElement ?? glyph;
  const { color, backgroundColor } = getComputedStyle(marker);
  const place = marker.getBoundingClientRect();
  const [x, y] = [place.x - frame.x + place.width / 2, place.y - frame.y + place.height / 2];
  pen.beginPath();
  pen.arc(x, y, place.width / 2 - 1, 0, 2 * Math.PI);
  Object.assign(pen, { fillStyle: backgroundColor, strokeStyle: color, lineWidth: 2 });
  pen.fill();
  pen.stroke();

  const size = glyph.offsetWidth;
  const tinted = penFor(size, size);
  tinted.drawImage(icon, 0, 0, size, size);
  Object.assign(tinted, { globalCompositeOperation: 'source-in', fillStyle: color });
  tinted.fillRect(0, 0, size, size);
  pen.drawImage(tinted.canvas, x - size / 2, y - size / 2, size, size);
}

function penFor(width: number, height: number): CanvasRenderingContext2D {
  const canvas = document.createElement('canvas');
  canvas.width = width * SCALE;
  canvas.height = height * SCALE;
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error('The map could not be loaded.');
  pen.scale(SCALE, SCALE);
  return pen;
}
