import { formatCents } from '~/core/format/v-currency-pipe';
import { translate } from '~/core/translation/translation-service';
import type { SelectItem } from '~/models/select-item';
import {
  type BookingExperiment,
  getPriceExperiment,
  getSubscriptionExperiment,
  namesSurcharge,
} from '../../shared/booking-experiment';
import { type ServiceOption, categoryKeyOf } from '../../shared/service-option';
import { type BookingType, isReschedule } from '../booking-types';
import { FREQUENCY_LABELS, type Frequency, getOneTimeViewValue } from '../frequencies';

// All sums of the booking pages come from here, so that every page names what will be charged. Amounts are in cents.

export type ChargeType = 'before_cleaning' | 'after_cleaning';

/** What a price depends on, besides the service. `BookingTerms` collects it. */
export interface PriceTerms {
  bookingType: BookingType;
  experiment: BookingExperiment | null;
  /** The name of the paid plan that the account has, or buys with this booking. */
  subscription: string | null;
  /** In percent, for people who came through a partner's link. */
  partnerDiscount: number | null;
  hasCard: boolean;
  /** The account's setting. */
  chargeType: ChargeType;
  /** Whether the property has a plan. A single job then costs no more than the plan's jobs. */
  hasPlan: boolean;
}

export type PricedService = Pick<ServiceOption, 'key' | 'price' | 'payNowPrice' | 'billingType' | 'prices'>;

/** What the person has chosen so far. */
export interface PricedChoice {
  service: PricedService;
  frequency: Frequency | null;
  /** Set for a private pro, whom the customer pays directly. */
  isPrivate: boolean;
}

/** What a checkout changes about a price. */
export interface PriceChanges {
  /** Replaces the account's setting. */
  chargeType?: ChargeType;
  gift?: number;
  subscription?: number;
}

const NEW_CLIENT_COUPON = 1000;

/** Rounds to whole dollars, halves up. */
function whole(cents: number): number {
  return Math.round(cents / 100) * 100;
}

export function getOneTimePrice(cents: number): number {
  return whole(cents * 1.25);
}

export function getDiscountedPrice(cents: number): number {
  return whole((cents * 8) / 10);
}

export function getCustomDiscountedPrice(cents: number, percent: number): number {
  return whole(cents - (cents * percent) / 100);
}

/**
 * The price without the 10 % for paying after the job. Rounding can't be undone, so the property's own price is taken
 * if it leads to `listed`.
 */
export function payNowPriceOf(listed: number, basePrice: number | null | undefined): number {
  return basePrice && payAfterPrice(basePrice) === listed ? basePrice : whole(listed * 0.909090901);
}

/** Whether the job costs 25 % more: only a new single job does, without a plan at the property or a subscription. */
export function isRaised(choice: PricedChoice, terms: PriceTerms): boolean {
  return choice.frequency === 'once' && hasSurcharge(choice, terms) && !terms.subscription;
}

/** The charge for each job. */
export function jobPrice(choice: PricedChoice, terms: PriceTerms, chargeType = terms.chargeType): number {
  if (choice.isPrivate) return basePriceOf(choice.service);
  return priceOf(choice.service, chargeType, isRaised(choice, terms));
}

/** The charge if a pro takes a time today: 50 % more, instead of the 25 %. */
export function sameDaySum(service: PricedService, terms: PriceTerms, chargeType = terms.chargeType): number {
  return whole(priceOf(service, chargeType, false) * 1.5);
}

/** Like `sameDaySum`, but as text. Empty without a price. */
export function sameDayPrice(
  service: PricedService,
  terms: PriceTerms,
  chargeType = terms.chargeType,
): string {
  const cents = sameDaySum(service, terms, chargeType);
  const price = cents ? formatCents(cents) : '';
  return price && service.billingType === 'hourly' ? translate('{price}/hr', { price }) : price;
}

/** Says what the job costs if a pro takes a time today. Contains markup. */
export function todayNote(service: PricedService, terms: PriceTerms): string {
  const price = sameDayPrice(service, terms);
  return price
    ? translate(
        '<b>*Note:</b> You selected times today. If a Pro accepts a time today <u>the job price will be {price}</u>.',
        { price },
      )
    : translate(
        '<b>*Note:</b> You selected times today. If a Pro accepts a time today <u>the price will be +50%</u>.',
      );
}

/** The price as markup for the pages. A price that doesn't apply may stand before it, crossed out. */
export function getDisplayPriceForJob(
  choice: PricedChoice,
  terms: PriceTerms,
  changes: PriceChanges = {},
): string {
  const { service, frequency } = choice;
  if (service.billingType === 'free') return translate('Free');
  if (service.billingType === 'price_later') return translate('Priced later');
  if (service.billingType === 'hourly') {
    const rate = service.prices?.basePrice ?? jobPrice(choice, terms, changes.chargeType);
    return translate('{price}/hr', { price: formatCents(rate) });
  }
  if (choice.isPrivate) return formatCents(basePriceOf(service));

  const { chargeType = terms.chargeType, gift = 0, subscription = 0 } = changes;
  const text = (cents: number) => formatCents(Math.max(0, cents - gift) + subscription);
  const instead = (struck: number, cents: number) => `<del>${text(struck)}</del> ${text(cents)}`;
  const price = jobPrice(choice, terms, chargeType);
  const single = priceOf(service, chargeType, true);
  const isOnce = frequency === 'once';

  if (terms.bookingType === 'add_one_time_job' || terms.bookingType === 'reschedule_job') {
    return text(jobPrice({ ...choice, frequency: 'once' }, terms, chargeType));
  }
  const isCleaning = categoryKeyOf(service.key) === 'regular_cleaning';
  if (isCleaning && terms.partnerDiscount && terms.partnerDiscount < 100 && service.price) {
    const full = whole((priceOf(service, chargeType, false) * 100) / (100 - terms.partnerDiscount));
    return instead(isRaised(choice, terms) ? getOneTimePrice(full) : full, price);
  }
  const crossesOut = getPriceExperiment(terms.experiment) !== null;
  if (terms.subscription) return isOnce || crossesOut ? instead(single, price) : text(price);
  if (!gift && getsCoupon(choice, terms)) return instead(price, price - NEW_CLIENT_COUPON);
  if (!crossesOut || isOnce) return text(price);
  // These experiments show the price of a single job, and cross it out once a plan is chosen.
  return frequency
    ? instead(single, price)
    : text(jobPrice({ ...choice, frequency: 'once' }, terms, chargeType));
}

/** Whether the checkout applies the code for new clients by itself. */
export function getsCoupon({ frequency, isPrivate }: PricedChoice, terms: PriceTerms): boolean {
  const isNewClient = terms.experiment === 'consumer-test2' && !terms.hasCard;
  return isNewClient && frequency === 'once' && !isPrivate && terms.bookingType !== 'add_one_time_job';
}

/** The translated line below the price. Empty if there is none. */
export function getSavingsText(choice: PricedChoice, terms: PriceTerms): string {
  const { experiment, subscription } = terms;
  if (choice.isPrivate || terms.bookingType === 'add_one_time_job') return '';
  if (choice.frequency !== 'once') {
    return getPriceExperiment(experiment) ? translate('Saving 20% with a recurring plan!') : '';
  }
  if (subscription) {
    const percent = namesSurcharge(experiment) ? 25 : 20;
    return translate('Saving {percent}% with your {plan} subscription!', { percent, plan: subscription });
  }
  if (getsCoupon(choice, terms)) return translate('$10 coupon applied!');
  const recommendsPlan = ['rental-v1a', 'rental-v1b', 'consumer-test1'].includes(experiment ?? '');
  return recommendsPlan && isRaised(choice, terms) ? translate('Select a recurring plan to save 20%') : '';
}

/** Whether VESK+ is offered in this place: on the service's card, in a popup, or on the confirm page. */
export function offersVeskPlus(
  place: 'inline' | 'popup' | 'confirm',
  choice: PricedChoice,
  terms: PriceTerms,
): boolean {
  if (!isRaised(choice, terms)) return false;
  if (place === 'confirm') return terms.experiment === 'rental-v1b' || terms.experiment === 'rental-v2b';
  // The popup opens when a frequency is chosen, which this type doesn't ask for.
  if (place === 'popup' && terms.bookingType === 'add_one_time_job') return false;
  const sales = place === 'inline' ? 'showInlineSubscriptionSales' : 'showPopupSubscriptionSales';
  return getSubscriptionExperiment(terms.experiment) === sales;
}

/** Translated when it is shown. Names the surcharge only if there is one. */
export function frequencyLabel(choice: PricedChoice & { frequency: Frequency }, terms: PriceTerms): string {
  if (choice.frequency !== 'once') return FREQUENCY_LABELS[choice.frequency];
  const names = namesSurcharge(terms.experiment) && hasSurcharge(choice, terms);
  return getOneTimeViewValue({ isPrivate: choice.isPrivate, namesSurcharge: names });
}

/** The frequencies of a service, with labels that are true at this property. */
export function frequencyItems(
  service: ServiceOption,
  isPrivate: boolean,
  terms: PriceTerms,
): SelectItem<Frequency>[] {
  return service.frequencies.map(({ value }) => ({
    value,
    viewValue: frequencyLabel({ service, frequency: value, isPrivate }, terms),
  }));
}

/** The two ways to pay, translated. */
export function paymentOptions(choice: PricedChoice, terms: PriceTerms): SelectItem<ChargeType>[] {
  const now = jobPrice(choice, terms, 'before_cleaning');
  const after = jobPrice(choice, terms, 'after_cleaning');
  const isHourly = choice.service.billingType === 'hourly';
  const dollars = (cents: number) => {
    const price = formatCents(cents).replaceAll(',', '');
    return isHourly ? translate('{price}/hr', { price }) : price;
  };
  return [
    {
      value: 'before_cleaning',
      viewValue: translate('Pay Now - {price}', { price: dollars(now) }),
      savingsTag: translate('Save {amount}', { amount: dollars(after - now) }),
      extraText: 'Fully refundable until 24 hours before the job',
    },
    { value: 'after_cleaning', viewValue: translate('Pay After Job - {price}', { price: dollars(after) }) },
  ];
}

/** Whether the plan with this key gives the subscribers' price. */
export function isPaidPlan(key: string): boolean {
  return key !== 'flex' && !key.startsWith('free_tier') && !/(?<!_not)_trial$/.test(key);
}

function hasSurcharge({ service, isPrivate }: PricedChoice, terms: PriceTerms): boolean {
  return (
    service.billingType === 'flat_rate' && !isPrivate && !terms.hasPlan && !isReschedule(terms.bookingType)
  );
}

function basePriceOf(service: PricedService): number {
  return service.prices?.basePrice ?? service.price;
}

/** Adds the 25 % for a single job first, then the 10 % for paying afterwards. */
function priceOf({ price, payNowPrice }: PricedService, chargeType: ChargeType, isSingle: boolean): number {
  const paysAfter = chargeType === 'after_cleaning';
  if (paysAfter && !isSingle && payNowPrice !== undefined) return price;
  const base = payNowPrice ?? price;
  const now = isSingle ? getOneTimePrice(base) : base;
  return paysAfter ? payAfterPrice(now) : now;
}

function payAfterPrice(cents: number): number {
  return whole((cents * 11) / 10);
}
