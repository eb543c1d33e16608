import { type ChargeType, type Frequency, getPrice } from './instant-price';

const fees = { one_time_job: { value: 20 }, same_day_job: { value: 35 }, charge_after: { value: 5 } };

it.each<[number | null, Partial<typeof fees>, Frequency, ChargeType, number]>([
  [4550, fees, 'every_week', 'charge_before', 4550],
  [12000, fees, 'once', 'charge_before', 14400],
  [11000, fees, 'same_day_cleaning', 'charge_before', 14900],
  [11000, fees, 'same_day_cleaning', 'charge_after', 15600],
  [12000, { ...fees, charge_after: { value: 0 } }, 'once', 'charge_after', 15800],
  [10000, {}, 'once', 'charge_after', 11000],
  [null, fees, 'once', 'charge_after', 0],
])('%s with %j, %s and %s costs %s', (base_price, percentages, frequency, chargeType, cents) => {
  const service = { prices: { base_price }, optional_price_additional_fees: percentages };
  expect(getPrice(service, frequency, chargeType)).toBe(cents);
});
