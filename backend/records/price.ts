import { kind, type Store, type Stored } from '../store.ts';
import type { Account } from './account.ts';
import { beforeDiscount, discounted, findPartner } from './partner.ts';
import { cleaning, services, type Service } from './service.ts';

export const dollars = (cents: number): string => `$${(cents / 100).toFixed(2)}`;

/** The price that the account has set for a service at a property. */
export interface OwnPrice {
  address_id: number;
  key: string;
  /** In cents, before a partner's discount. */
  base_price: number;
  /** Earlier prices, the newest first. Work that was booked at such a price still costs it. */
  former?: number[];
}

export const ownPrices = kind<OwnPrice>('own-price');

export function setPrice(store: Store, account: number, price: OwnPrice): void {
  const own = store
    .where(ownPrices, account, 'address_id', price.address_id)
    .find(({ key }) => key === price.key);
  if (!own) store.create(ownPrices, account, price);
  else if (own.base_price !== price.base_price)
    store.update(ownPrices, account, own.id, { ...price, former: [own.base_price, ...(own.former ?? [])] });
}

interface Payer {
  store: Store;
  account: Stored<Account>;
}

/** The full price, followed by earlier prices of the service, the newest first. */
export function fullPrices({ store, account }: Payer, property: number, service: Service): number[] {
  const own = store
    .where(ownPrices, account.id, 'address_id', property)
    .find(({ key }) => key === service.key);
  return [own?.base_price, ...(own?.former ?? []), service.price].filter((price) => price !== undefined);
}

/** The price by which pros decide whether to come. Null if the service is priced after the job. */
export const fullPrice = (payer: Payer, property: number, service: Service): number | null =>
  fullPrices(payer, property, service)[0] ?? null;

/** The partner's discount in per cent, only on cleanings. */
const discountOn = ({ category }: Service, { partner = '' }: Account): number =>
  category === cleaning ? (findPartner(partner)?.discount ?? 0) : 0;

/** What the account pays if this is the full price. */
export const priceFor = ({ account }: Pick<Payer, 'account'>, service: Service, full: number): number =>
  discounted(full, discountOn(service, account));

/** The full price at which the account pays `cents`. */
export const fullPriceFor = ({ account }: Pick<Payer, 'account'>, service: Service, cents: number): number =>
  beforeDiscount(cents, discountOn(service, account));

/** What a service costs at a property, before any surcharge. Null if it is priced after the job. */
export function basePrice(payer: Payer, property: number, service: Service): number | null {
  const full = fullPrice(payer, property, service);
  return full === null ? null : priceFor(payer, service, full);
}

export const billingType = ({ price, is_hourly }: Service) =>
  price === undefined ? 'price_later' : is_hourly ? 'hourly' : 'flat_rate';

/** In per cent. */
export const surcharges = { one_time_job: 25, same_day_job: 50, charge_after: 10 };

/** A price with a surcharge, rounded to whole dollars. */
export const withSurcharge = (cents: number, surcharge: keyof typeof surcharges): number =>
  Math.round((cents * (100 + surcharges[surcharge])) / 10_000) * 100;

/** How many row ids each property's price table has for itself. */
const ROWS = 1000;

/** The prices of all services at a property. */
export const priceTable = (session: Payer, property: number) =>
  services.map((service, index) => ({
    id: property * ROWS + index,
    key: service.key,
    name: service.name,
    billing_type: billingType(service),
    prices: { base_price: basePrice(session, property, service) },
    optional_price_additional_fees: {
      one_time_job: { value: surcharges.one_time_job },
      same_day_job: { value: surcharges.same_day_job },
      charge_after: { value: surcharges.charge_after },
    },
  }));

/** A tier means one service at one price in whole dollars. Its id contains both. */
export const tierOf = (service: Service, cents: number): number =>
  (cents / 100) * ROWS + services.indexOf(service);

export function priceOfTier(tier: number): Omit<OwnPrice, 'address_id'> | undefined {
  const service = services[tier % ROWS];
  const base_price = Math.floor(tier / ROWS) * 100;
  return service?.price && base_price ? { key: service.key, base_price } : undefined;
}
