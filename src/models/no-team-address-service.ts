/** What one service costs at one property. */
export interface NoTeamAddressService {
  id: number;
  key: string;
  name: string;
  /** "price_later": priced after the job, and cannot be changed. */
  billing_type: string;
  /** In cents, for a job that repeats and is charged in advance. */
  prices: { base_price: number | null };
  /** Surcharges in percent. */
  optional_price_additional_fees: Partial<
    Record<'one_time_job' | 'same_day_job' | 'charge_after', { value: number }>
  >;
}
