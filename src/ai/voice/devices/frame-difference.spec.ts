import { frameDifference } from './frame-difference';

const picture = (colourAt: (pixel: number) => number[]) =>
  Uint8ClampedArray.from(Array.from({ length: 32 }, (_, pixel) => colourAt(pixel)).flat());
const [black, white] = [
  [0, 0, 0, 255],
  [255, 255, 255, 255],
];

it.each([
  ['all of it', () => white, 1],
  ['one of two compared pixels', (pixel: number) => (pixel === 16 ? white : black), 0.5],
  ['only pixels in between', (pixel: number) => (pixel % 16 ? white : black), 0],
  ['one colour, and the opacity', () => [255, 0, 0, 0], 1 / 3],
])('measures a change of %s', (_, colourAt, difference) => {
  expect(
    frameDifference(
      picture(colourAt),
      picture(() => black),
    ),
  ).toBeCloseTo(difference);
});
