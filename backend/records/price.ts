import type { Session } from '../session.ts';
import { kind } from '../store.ts';
import { services } from './service.ts';

/** What the account has said that a service may cost at a property. */
export interface OwnPrice {
  address_id: number;
  key: string;
  /** In cents. */
  base_price: number;
}

export const ownPrices = kind<OwnPrice>('own-price');

/** Each property has a table of its own, so its rows have ids of their own. */
const ROWS = 1000;

/** The price of every service at a property. Only cleanings have one before the work is done. */
export function priceTable(session: Session, property: number) {
  const own = new Map(session.at(property, ownPrices).map(({ key, base_price }) => [key, base_price]));
  return services.map(({ key, name, duration_in_minutes, pros = 1, category }, index) => {
    const isFixed = category.key === 'regular_cleaning';
    const usual = isFixed ? (duration_in_minutes / 60) * 5000 * pros : null;
    return {
      id: property * ROWS + index,
      key,
      name,
      billing_type: isFixed ? 'flat_rate' : 'price_later',
      prices: { base_price: own.get(key) ?? usual },
      // In percent.
      optional_price_additional_fees: {
        one_time_job: { value: 10 },
        same_day_job: { value: 50 },
        charge_after: { value: 5 },
      },
    };
  });
}
