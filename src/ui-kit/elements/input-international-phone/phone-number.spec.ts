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
])('%s with the dial code %s is a phone number: %s', (number, dialCode, isPhone) => {
  expect(looksLikePhone(nationalDigits(number, dialCode), dialCode)).toBe(isPhone);
});

it.each([
  ['07911123456', '44', '0', '+447911123456'],
  ['0669812345', '39', null, '+390669812345'],
  ['89123456789', '7', '8', '+79123456789'],
  ['8005553535', '7', '8', '+78005553535'],
  ['861234567', '370', '0', '+37061234567'],
  ['80291234567', '375', '8', '+375291234567'],
  ['866123456', '993', '8', '+99366123456'],
])(
  'before the rules are loaded, %s with the dial code %s loses only what is dialled inside the country',
  (digits, dialCode, nationalPrefix, number) => {
    expect(roughNumber(digits, dialCode, nationalPrefix)).toBe(number);
  },
);
