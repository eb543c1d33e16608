/** The facts of one house. */
export interface PropertyData {
  property: { id: number };
  data: PropertyFacts;
  cached: boolean;
  /** ISO date-times. */
  fetched_at: string;
  expires_at: string;
  /** The account has saved details of its own. */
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
