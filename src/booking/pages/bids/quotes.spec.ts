import type { HomekeeperBid } from '~/models/homekeeper-bid';
import { parseQuote } from './quotes';

const quote = (bid: Partial<HomekeeperBid>) =>
  parseQuote({ id: 7, first_name: 'Gus', last_name: 'Ortega', ...bid });
const slots = (bid: Partial<HomekeeperBid>) => quote(bid).dates.flatMap(({ times }) => times);
const on = (date: string, ...times: object[]) => ({
  date,
  times: times.map((terms) => ({ time: '09:00', ...terms })),
});

describe('a bid', () => {
  it.each<[string, Partial<HomekeeperBid>, number | null, string]>([
    [
      'the lowest price and the first note with words',
      {
        rates: [
          on('2030-01-07', { amount: 9000, homekeeper_notes: '  ' }, { amount: null }),
          on('2030-01-08', { amount: 8000, homekeeper_notes: ' Parts are extra. ' }),
        ],
      },
      8000,
      'Parts are extra.',
    ],
    ['no price where no time has one', { amount: 5000, rates: [on('2030-01-07', {})] }, null, ''],
    ['the terms of the older form', { amount: 5000, homekeeper_notes: 'Soon', times: [] }, 5000, 'Soon'],
    ['no price for an older one of nothing', { amount: 0 }, null, ''],
  ])('shows %s', (_, bid, singlePrice, singleNotes) => {
    expect(quote(bid)).toMatchObject({ singlePrice, singleNotes });
  });

  it('gives its own terms to times without terms', () => {
    const rates = [on('2030-01-07', { amount: 0, instant_booking: false }, { instant_booking: null })];
    expect(slots({ amount: 5000, instant_booking: true, rates })).toMatchObject([
      { amount: 0, instant_booking: false },
      { amount: 5000, instant_booking: true },
    ]);
  });

  it('of the older form is grouped by day, in its own order', () => {
    const times = ['2030-01-08T14:30:00-08:00', '2030-01-07T00:30', '2030-01-08T09:00-08:00'];
    const days = quote({ times }).dates.map((day) => [day.date, ...day.times.map((one) => one.viewValue)]);
    expect(days).toEqual([
      ['2030-01-08', '2:30pm', '9:00am'],
      ['2030-01-07', '12:30am'],
    ]);
  });

  it("differs from another pro's bid for the same time", () => {
    const rates = [on('2030-01-07', {})];
    expect(slots({ id: 7, rates })[0]?.value).not.toBe(slots({ id: 8, rates })[0]?.value);
  });
});
