import type { Address } from '~/models/address';

/** The facts of one house. */
export interface PropertyData {
  property: { id: number };
  data: PropertyFacts;
  cached: boolean;
  /** ISO date-times. */
  fetched_at: string;
  expires_at: string;
  /** Whether the account has saved details of its own. */
  user_submitted?: boolean;
}

export interface PropertyFacts {
  bedrooms?: number | null;
  bathrooms?: number | null;
  living_area_sqft?: number | null;
  lot_size_sqft?: number | null;
  year_built?: number | null;
  property_type?: string | null;
}

/** The facts that the account has entered. The facts of an outside service fill zeros and gaps. */
export function factsOf(property: Address | null, outside: PropertyFacts = {}): PropertyFacts {
  const { bed_count, bath_count, living_area_sqft, lot_size_sqft, year_built, property_type } =
    property ?? {};
  const own = {
    bedrooms: bed_count,
    bathrooms: bath_count,
    living_area_sqft,
    lot_size_sqft,
    year_built,
    property_type,
  };
  return { ...own, ...outside, ...Object.fromEntries(Object.entries(own).filter(([, value]) => value)) };
}
