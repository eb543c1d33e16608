/*
 * Pins down that ten digits are regrouped only after a leading 1 or +1.
 */
import { formatSmartNumber } from './proxy-number';

it.each([
  ['+15551234567', '(555) 123-4567'],
  ['15551234567', '(555) 123-4567'],
  ['5551234567', '5551234567'],
  ['+447911123456', '+447911123456'],
])('shows the smart number %s as %s', (number, shown) => {
  expect(formatSmartNumber(number)).toBe(shown);
});
