import type { Frequency } from '../frequencies';
import {
  type PriceTerms,
  type PricedChoice,
  type PricedService,
  frequencyLabel,
  getDisplayPriceForJob,
  getSavingsText,
  isPaidPlan,
  jobPrice,
  payNowPriceOf,
  paymentOptions,
  sameDayPrice,
} from './price-rules';

const USUAL: PriceTerms = {
  bookingType: 'add_job',
  experiment: null,
  subscription: null,
  partnerDiscount: null,
  hasCard: true,
  chargeType: 'before_cleaning',
  hasPlan: false,
};
const CLEANING: PricedService = {
  key: 'regular_cleaning.one_hour',
  price: 9000,
  billingType: 'flat_rate',
};

const choice = <F extends Frequency | null>(frequency: F, service: Partial<PricedService> = {}) =>
  ({ service: { ...CLEANING, ...service }, frequency, isPrivate: false }) satisfies PricedChoice;

it.each<[Partial<PriceTerms>, Frequency | null, string, number, string]>([
  [{}, null, '$90', 9000, ''],
  [{}, 'every_week', '$90', 9000, ''],
  [{}, 'once', '$113', 11300, ''],
  [{ hasPlan: true }, 'once', '$90', 9000, ''],
  [{ bookingType: 'add_one_time_job', hasPlan: true }, 'once', '$90', 9000, ''],
  [{ bookingType: 'add_one_time_job' }, 'once', '$113', 11300, ''],
  [{ bookingType: 'reschedule_job' }, 'once', '$90', 9000, ''],
  [
    { subscription: 'VESK+' },
    'once',
    '<del>$113</del> $90',
    9000,
    'Saving 25% with your VESK+ subscription!',
  ],
  [{ subscription: 'VESK+' }, 'every_week', '$90', 9000, ''],
  [
    { subscription: 'VESK+', experiment: 'rental-v3' },
    'once',
    '<del>$113</del> $90',
    9000,
    'Saving 20% with your VESK+ subscription!',
  ],
  [{ experiment: 'rental-control' }, 'once', '$113', 11300, ''],
  [{ experiment: 'consumer-test1' }, null, '$113', 9000, 'Saving 20% with a recurring plan!'],
  [{ experiment: 'consumer-test1' }, 'once', '$113', 11300, 'Select a recurring plan to save 20%'],
  [{ experiment: 'rental-v2a' }, 'once', '$113', 11300, ''],
  [
    { experiment: 'rental-v1a' },
    'every_week',
    '<del>$113</del> $90',
    9000,
    'Saving 20% with a recurring plan!',
  ],
  [{ experiment: 'consumer-test2' }, 'once', '$113', 11300, ''],
  [
    { experiment: 'consumer-test2', hasCard: false },
    'once',
    '<del>$113</del> $103',
    11300,
    '$10 coupon applied!',
  ],
  [{ partnerDiscount: 20 }, 'every_week', '<del>$113</del> $90', 9000, ''],
  [{ partnerDiscount: 20 }, 'once', '<del>$141</del> $113', 11300, ''],
])('with %o, %s reads %s and charges %i', (changes, frequency, text, cents, savings) => {
  const terms = { ...USUAL, ...changes };
  expect(getDisplayPriceForJob(choice(frequency), terms)).toBe(text);
  expect(jobPrice(choice(frequency), terms)).toBe(cents);
  expect(getSavingsText(choice(frequency), terms)).toBe(savings);
});

it('raises only flat rates of the marketplace, and says so only there', () => {
  const own = {
    ...choice('once', { prices: { basePrice: 8000, lowestPossibleBasePrice: null } }),
    isPrivate: true,
  };
  const hourly = choice('once', { billingType: 'hourly', price: 4550 });
  const choices = [choice('once'), own, hourly, choice('once', { billingType: 'price_later', price: 0 })];
  expect(
    choices.map((one) => [
      getDisplayPriceForJob(one, USUAL),
      frequencyLabel({ ...one, frequency: 'once' }, USUAL),
    ]),
  ).toEqual([
    ['$113', 'One Time (+25%)'],
    ['$80', 'One Time'],
    ['$45.50/hr', 'One Time'],
    ['Priced later', 'One Time'],
  ]);
  expect(paymentOptions(hourly, USUAL)[0]?.viewValue).toBe('Pay Now - $45.50/hr');
});

it("shows a partner's discount on cleanings alone", () => {
  const other = choice('every_week', { key: 'plumbing.drain_cleaning' });
  expect(getDisplayPriceForJob(other, { ...USUAL, partnerDiscount: 20 })).toBe('$90');
});

it('takes a gift off the job, not off VESK+', () => {
  expect(getDisplayPriceForJob(choice('every_week'), USUAL, { gift: 2000, subscription: 3600 })).toBe('$106');
  expect(getDisplayPriceForJob(choice('every_week'), USUAL, { gift: 20000, subscription: 3600 })).toBe('$36');
});

it.each<[PriceTerms['chargeType'], number, Frequency, string, string]>([
  ['before_cleaning', 12000, 'every_week', '$120', '$132'],
  ['after_cleaning', 12000, 'every_week', '$109', '$120'],
  ['before_cleaning', 5000, 'once', '$63', '$69'],
  ['after_cleaning', 13800, 'once', '$156', '$172'],
  ['before_cleaning', 120050, 'every_week', '$1200.50', '$1321'],
])(
  'an account that pays %s is offered %i, %s for %s now and %s after',
  (chargeType, price, frequency, now, after) => {
    const options = paymentOptions(
      choice(frequency, {
        price,
        payNowPrice: chargeType === 'after_cleaning' ? payNowPriceOf(price, null) : undefined,
      }),
      { ...USUAL, chargeType },
    );
    expect(options.map(({ viewValue }) => viewValue)).toEqual([
      `Pay Now - ${now}`,
      `Pay After Job - ${after}`,
    ]);
  },
);

it('prices a time today by the way of paying, without the 25 %', () => {
  const hourly = { ...CLEANING, billingType: 'hourly' } as const;
  expect([
    sameDayPrice(CLEANING, USUAL),
    sameDayPrice(CLEANING, USUAL, 'after_cleaning'),
    sameDayPrice(hourly, USUAL),
  ]).toEqual(['$135', '$149', '$135/hr']);
});

it('counts only paid plans that are no trial', () => {
  const paid = 'standard_monthly_subscription_not_trial';
  const keys = [
    'flex',
    'free_tier_yearly_subscription_not_trial',
    'standard_monthly_subscription_trial',
    paid,
  ];
  expect(keys.filter(isPaidPlan)).toEqual([paid]);
});
