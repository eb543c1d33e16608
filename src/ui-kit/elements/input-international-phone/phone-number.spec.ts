import { looksLikePhone, nationalDigits, roughNumber } from './phone-number';

it.each([
  ['+15551234567', '1', true],
  ['(555) 123-4567', '1', true],
  ['15551234567', '1', true],
  ['+1555123456', '1', false],
  ['+11555123456', '1', false],
  ['+49123456', '49', false],
  ['+491234567', '49', true],
  ['+491234567890123456', '49', false],
])('%s of the dial code %s is a number: %s', (number, dialCode, isPhone) => {
  expect(looksLikePhone(nationalDigits(number, dialCode), dialCode)).toBe(isPhone);
});

it('drops a 0 from inside the country before the rules are there, but not where it is a part of the number', () => {
  expect(roughNumber('07911123456', '44', '0')).toBe('+447911123456');
  expect(roughNumber('0669812345', '39', null)).toBe('+390669812345');
});
