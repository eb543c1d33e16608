import { centsOf } from './cents-of';

it.each([
  ['$1,234,567.50', 123456750],
  ['$19.99', 1999],
  ['$0.29', 29],
  ['$12.', 1200],
  ['-$2.50', -250],
  ['€0.00', 0],
  ['45.5', 4550],
  [500, 50000],
  ['$', null],
  ['', null],
  [null, null],
])('reads %s as %s cents', (value, cents) => {
  expect(centsOf(value)).toBe(cents);
});
