import { isLightColor } from './is-light-color';

it.each([
  ['#41cab7', true],
  ['#086a5e', false],
  ['#fff', true],
  ['#8a2e6a', false],
])('%s is light: %s', (color, isLight) => {
  expect(isLightColor(color)).toBe(isLight);
});
