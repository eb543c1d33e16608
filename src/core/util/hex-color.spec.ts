import { hexColor } from './hex-color';

it.each([
  ['#41CAb7', '#41CAb7'],
  ['#fff', '#fff'],
  ['url(https://elsewhere.example/seen.png)', null],
  ['#41cab7 url(/seen.png)', null],
  [null, null],
])('takes %s for the colour %s', (stored, color) => expect(hexColor(stored)).toBe(color));
