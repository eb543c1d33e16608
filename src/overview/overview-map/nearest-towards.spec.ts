import { nearestTowards } from './nearest-towards';

const spots = [
  { x: 0, y: 0 },
  { x: 100, y: 10 },
  { x: 50, y: 90 },
  { x: 300, y: 0 },
  { x: -40, y: -5 },
];

it.each([
  ['ArrowRight', 1],
  ['ArrowLeft', 4],
  ['ArrowDown', 2],
  ['ArrowUp', undefined],
  ['Enter', undefined],
])('%s leads to spot %s', (key, expected) => {
  expect(nearestTowards(key, { x: 0, y: 0 }, spots)).toBe(expected);
});
