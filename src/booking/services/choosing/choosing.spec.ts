/*
 * Checks two separate helpers with plain data: which picked times still count, and what is sent
 * when one rate changes.
 */
import type { NoTeamAddressService } from '~/models/no-team-address-service';
import { buildRateChangePayload } from './rate-change';
import { offeredTimes, timeDaysOf } from './time-days';

describe('the times that still count', () => {
  // Three days in a row, each offering only 08:00.
  const [mon, tue, wed] = ['2031-03-03 08:00', '2031-03-04 08:00', '2031-03-05 08:00'] as const;
  const days = timeDaysOf(
    [mon, tue, wed].map((value) => ({ date: value.slice(0, 10), times: [{ time: '08:00', hk_ids: [1] }] })),
  );

  // Times are kept from the start up to the first that isn't offered: 09:30 on the second day also
  // drops the third day, although that one is offered. A time picked twice counts once, and no
  // more than `count` are kept.
  it.each([
    { picked: [mon, tue, wed], count: 3, kept: [mon, tue, wed] },
    { picked: [mon, tue, wed], count: 1, kept: [mon] },
    { picked: [mon, '2031-03-04 09:30', wed], count: 3, kept: [mon] },
    { picked: [tue, tue], count: 2, kept: [tue] },
    { picked: ['2031-03-02 08:00', tue], count: 2, kept: [] },
  ])('of $picked, where $count are needed', ({ picked, count, kept }) => {
    expect(offeredTimes(days, picked, count).map(({ value }) => value)).toEqual(kept);
  });
});

describe('a change of rates', () => {
  // The rows share one name, so only the key can tell them apart.
  const row = (id: number, key: string, billing_type: string, base_price: number | null) =>
    ({ id, key, name: 'Same name', billing_type, prices: { base_price } }) as NoTeamAddressService;
  // Row `b` has a price of 0 and must be missing from the payload below.
  const table = [row(1, 'a', 'flat_rate', 5000), row(2, 'b', 'price_later', 0), row(3, 'c', 'hourly', 6500)];

  it('changes the row with the key, and keeps the others that have a price', () => {
    expect(buildRateChangePayload(table, 'c', 7000)).toEqual([
      { no_team_address_service_id: 1, price: 5000 },
      { no_team_address_service_id: 3, price: 7000 },
    ]);
  });

  it('is refused for a service without a row', () => {
    expect(() => buildRateChangePayload(table, 'd', 7000)).toThrow('cannot be changed');
  });
});
