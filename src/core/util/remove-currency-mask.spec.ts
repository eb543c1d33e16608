import { removeCurrencyMask } from './remove-currency-mask';

it.each([
  ['$1,234.50', '123450'],
  ['$12', '1200'],
  ['$12.5', '1250'],
  ['$12.', '1200'],
  ['-$2.50', '-250'],
  ['500', '500'],
  ['12.50', '1250'],
  ['$', ''],
  ['', null],
])('reads %s as %s cents', (text, cents) => {
  expect(removeCurrencyMask(text)).toBe(cents);
});
