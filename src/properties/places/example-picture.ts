import { translate } from '~/core/translation/translation-service';

/** In pixels, as large as a satellite picture. */
const SIZE = 1280;

const AREAS: [color: string, x: number, y: number, width: number, height: number][] = [
  // The neighbourhood and its street.
  ['#55744D', 0, 0, SIZE, SIZE],
  ['#B9B7AE', 0, 1030, SIZE, 250],
  ['#4A4E52', 0, 1070, SIZE, 210],
  ['#77706A', 0, 420, 130, 400],
  ['#77706A', 1160, 380, 120, 420],
  // The lot within its fence, and the drive.
  ['#D8CFB8', 232, 172, 816, 858],
  ['#739660', 240, 180, 800, 850],
  ['#B9B7AE', 800, 780, 150, 290],
  // The house: its shadow, the halves of its roof, the garage.
  ['#00000040', 386, 456, 600, 350],
  ['#B5654A', 370, 440, 410, 175],
  ['#96503A', 370, 615, 410, 175],
  ['#8C8780', 780, 440, 190, 350],
];
const TREES = [
  [350, 290],
  [900, 280],
  [340, 920],
  [110, 170],
] as const;

/** Draws a lot with a house from above, for a deployment that has no satellite pictures. */
export function examplePicture(): Promise<Blob> {
  const canvas = new OffscreenCanvas(SIZE, SIZE);
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error('The satellite image could not be loaded.');
  for (const [color, ...area] of AREAS) {
    pen.fillStyle = color;
    pen.fillRect(...area);
  }
  pen.fillStyle = '#35593A';
  for (const [x, y] of TREES) {
    pen.beginPath();
    pen.arc(x, y, 70, 0, 2 * Math.PI);
    pen.fill();
  }
  Object.assign(pen, { fillStyle: 'white', font: '600 72px sans-serif', textAlign: 'center' });
  pen.fillText(translate('Example'), SIZE / 2, 1200);
  return canvas.convertToBlob({ type: 'image/png' });
}
