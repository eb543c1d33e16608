import { nextRange } from './next-range';

it.each([
  [null, null, '10', '10', null],
  ['10', null, '10', null, null],
  ['10', null, '15', '10', '15'],
  ['10', null, '04', '04', '10'],
  ['10', '15', '12', '12', null],
  ['10', '15', '15', '15', null],
  ['10', '15', '08', '08', '15'],
  ['10', '15', '20', '10', '20'],
])('from %s to %s, a press on %s gives %s to %s', (start, end, key, nextStart, nextEnd) => {
  expect(nextRange({ start, end }, key)).toEqual({ start: nextStart, end: nextEnd });
});
