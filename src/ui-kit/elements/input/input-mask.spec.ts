import { Maskito, maskitoTransform } from '@maskito/core';
import { namedMask, patternMask } from './input-mask';

it.each([
  ['phone', '5551234567', '(555) 123-4567'],
  ['phone', '55512', '(555) 12'],
  ['phone', '+1 555-123-4567', '(555) 123-4567'],
  ['currencyMask', '1234.5', '$1,234.5'],
  ['currencyMask', '-12.345', '$12.34'],
  ['currencyMask', '$', ''],
  ['zipcode', '8901a23', '89012'],
  ['integer', '12.5', '125'],
  ['integer', '012', '12'],
  ['number', '-1234.5', '-1234.5'],
])('the mask "%s" turns %s into %s', (mask, typed, shown) => {
  expect(maskitoTransform(typed, namedMask(mask)!)).toBe(shown);
});

it('accepts the symbol of another currency, and patterns of the page', () => {
  expect(maskitoTransform('12', namedMask('currencyMask', 'R$')!)).toBe('R$12');
  expect(maskitoTransform('1234x5', patternMask('00-[000]'))).toBe('12-345');
});

it.each([
  ['12,50 €', '$12.50'],
  ['1.234,50', '$1,234.50'],
  ['1\u00a0234,50\u00a0€', '$1,234.50'],
  ['1,234.50\n', '$1,234.50'],
  ['1,234', '$1,234'],
])('reads the pasted amount %j as %s', (data, shown) => {
  const box = document.createElement('input');
  new Maskito(box, namedMask('currencyMask')!);
  box.dispatchEvent(new InputEvent('beforeinput', { inputType: 'insertFromPaste', data }));
  box.dispatchEvent(new InputEvent('input'));
  expect(box.value).toBe(shown);
});
