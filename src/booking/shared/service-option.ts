import type { SelectItem } from '~/models/select-item';
import { CLEANING_CATEGORY_ID, type ServiceCategory } from '~/models/service-category';
import { type Frequency, type FrequencyTerms, parseFrequencies } from '../services/frequencies';

export type BillingType = 'flat_rate' | 'hourly' | 'free' | 'price_later';

/** A service that can be booked at one property. Amounts are in cents. */
export interface ServiceOption {
  id: number;
  key: string;
  title: string;
  /** The platform's name, even if the account has given the service its own. */
  originalName?: string;
  description: string;
  image: string;
  /** The minutes of the pro's time that a job blocks. */
  duration: number;
  /** 0 if the service has no price. */
  price: number;
  /** The price without the 10 % for paying afterwards. Only set if `price` includes them. */
  payNowPrice?: number;
  billingType: BillingType;
  frequencies: SelectItem<Frequency>[];
  /** False if the property's price is lower than the pro's. */
  isBasePriceAllowedToBook: boolean;
  /** Only set for a pro's own services. */
  prices?: { basePrice: number | null; lowestPossibleBasePrice: number | null };
  serviceType?: { id: number; key: string; name: string };
}

interface ServiceRecord {
  id: number;
  key: string;
  name: string | null;
  description: string | null;
  duration_to_block_off: number;
  price: number | null;
  billing_type: BillingType;
  frequency_options: string | null;
}

type PicturedCategory = ServiceCategory & { icon_url: string };

/** A service of the platform. */
export interface RequiredTeamService extends ServiceRecord {
  original_name: string | null;
  service_type: PicturedCategory;
  plan_id?: number | null;
}

/** A pro's own service at a property. */
export interface TeamAddressService extends ServiceRecord {
  service_category: PicturedCategory;
  /** An accepted offer of the pro. Its price and description replace those of the service. */
  proposal?: { description: string | null; proposable: { client_price: number | null } } | null;
  plan?: { id: number } | null;
  is_base_price_allowed_to_book: boolean;
  prices: { base_price: number | null; lowest_possible_base_price: number | null };
}

type Terms = Omit<FrequencyTerms, 'isPrivate'>;

export function platformOption(record: RequiredTeamService, terms: Terms): ServiceOption {
  const category = record.service_type;
  return {
    ...basics(record, category, { ...terms, isPrivate: false }),
    title: record.name || record.original_name || '',
    originalName: record.original_name || record.name || '',
    image: category.id === CLEANING_CATEGORY_ID ? `assets/img/plans/${record.key}.svg` : category.icon_url,
    isBasePriceAllowedToBook: true,
  };
}

export function privateOption(record: TeamAddressService, terms: Terms): ServiceOption {
  const { proposal, prices, service_category: category } = record;
  return {
    ...basics(record, category, { ...terms, isPrivate: true }),
    ...(proposal && {
      description: proposal.description ?? '',
      price: proposal.proposable.client_price ?? 0,
    }),
    title: record.name ?? '',
    image: category.icon_url,
    isBasePriceAllowedToBook: record.is_base_price_allowed_to_book,
    prices: {
      basePrice: prices.base_price,
      lowestPossibleBasePrice: prices.lowest_possible_base_price,
    },
  };
}

function basics(record: ServiceRecord, { id, key, name }: PicturedCategory, terms: FrequencyTerms) {
  return {
    id: record.id,
    key: record.key,
    description: record.description ?? '',
    duration: record.duration_to_block_off,
    price: record.price ?? 0,
    billingType: record.billing_type,
    frequencies: parseFrequencies(record.frequency_options, terms),
    serviceType: { id, key, name },
  };
}

/** The platform's key for a service. In a pro's own key, the id of their team precedes it. */
export function platformKeyOf(key: string): string {
  return key.replace(/^\d+\./, '');
}

/** The key of the service's category: "plumbing" for "plumbing.one_hour". */
export function categoryKeyOf(key: string): string {
  return platformKeyOf(key).split('.')[0] ?? '';
}

/** The service with this key, which may be the platform's or a pro's own. */
export function findService(
  services: readonly ServiceOption[] | undefined,
  key: string | null | undefined,
): ServiceOption | undefined {
  if (!key) return undefined;
  return (
    services?.find((service) => service.key === key) ??
    services?.find((service) => platformKeyOf(service.key) === platformKeyOf(key))
  );
}

const KEYS_BY_NAME = new Map([
  ['1 hour cleaning', 'regular_cleaning.one_hour'],
  ['1 hour cleaning (2 Pros)', 'regular_cleaning.turnover_one_hour'],
  ['2.5 hour cleaning', 'regular_cleaning.two_and_a_half_hours'],
  ['2.5 hour cleaning (2 Pros)', 'regular_cleaning.turnover_two_and_a_half_hours'],
  ['4 hour cleaning', 'regular_cleaning.four_hours'],
  ['4 hour cleaning (2 Pros)', 'regular_cleaning.turnover_four_hours'],
]);

/** Older records only have the name of a cleaning. */
export function convertNameToKey(name: string): string | undefined {
  return KEYS_BY_NAME.get(name);
}
