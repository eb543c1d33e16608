import { DateTime } from 'luxon';
import { cardSaveCounter } from './card-throttle';

const tenTries = [0, 1, 200, 201, 400, 401, 600, 601, 800, 801];
const start = DateTime.now();
const tryAt = (seconds: number) => cardSaveCounter(localStorage, start.plus({ seconds })).errorCode;

beforeEach(() => localStorage.clear());

it.each([
  { earlier: [0], at: 10, errorCode: null, today: '2' },
  { earlier: [0, 10], at: 120, errorCode: 1, today: '2' },
  { earlier: [0, 10, 60], at: 121, errorCode: null, today: '3' },
  { earlier: tenTries, at: 802, errorCode: 1, today: '10' },
  { earlier: tenTries, at: 86_400, errorCode: 2, today: '10' },
  { earlier: tenTries, at: 86_401, errorCode: null, today: '1' },
])(
  'after tries at the seconds $earlier, a try at second $at gets the error $errorCode',
  ({ earlier, at, errorCode, today }) => {
    earlier.forEach(tryAt);
    expect(tryAt(at)).toBe(errorCode);
    expect(localStorage.getItem('cardTriesPerDay')).toBe(today);
  },
);

it('reads a count that is no number as 0', () => {
  localStorage.setItem('cardTriesPerMinute', 'many');
  expect([0, 1, 2].map(tryAt)).toEqual([null, null, 1]);
});
