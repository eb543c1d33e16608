import { textOnColor } from './text-on-color';

it.each([
  ['#41cab7', 'black'],
  ['#086a5e', 'white'],
  ['#fff', 'black'],
  ['#8a2e6a', 'white'],
])('writes on %s in %s', (color, text) => {
  expect(textOnColor(color)).toBe(text);
});
