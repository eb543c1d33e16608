import { FormControl } from '@angular/forms';
import { postalCodeRule, withLeadingZeros } from './postal-codes';

it.each([
  ['US', '94131', true],
  ['US', '9413', false],
  ['US', '94131-1234', false],
  ['GB', 'M1 1AE', true],
  ['GB', 'SW1A 2AA', true],
  ['GB', 'sw1a2aa', true],
  ['GB', 'M1', false],
  ['CA', 'M5V 2T6', true],
  ['CA', 'M5V2T6', false],
  ['AU', '2010', true],
  ['AU', '20100', false],
  ['FR', '75003', true],
  ['FR', '', false],
])('in %s the postal code "%s" is valid: %s', (country, code, isValid) => {
  expect(new FormControl(code, postalCodeRule(country).validator).valid).toBe(isValid);
});

it.each([
  ['US', '2134', '02134'],
  ['US', '94131-1234', '94131-1234'],
  ['AU', '800', '0800'],
  ['GB', 'M1 1AE', 'M1 1AE'],
])('in %s the postal code "%s" of a spreadsheet means "%s"', (country, code, meant) => {
  expect(withLeadingZeros(code, country)).toBe(meant);
});
