import { suggestEmailCorrection } from './email-correction';

it.each([
  ['Ann@gmial.com ', 'ann@gmail.com'],
  ['ann@gmail.con', 'ann@gmail.com'],
  ['ann@gmail.com', ''],
  ['ann@example.org', ''],
  ['ann@gmxyz.com', ''],
  ['ann@', ''],
  ['@gmial.com', ''],
  ['', ''],
])('suggests for %s: %s', (address, suggestion) => {
  expect(suggestEmailCorrection(address)).toBe(suggestion);
});
