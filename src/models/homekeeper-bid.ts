/** What a pro offers for a job request. Amounts are in cents. */
export interface HomekeeperBid extends BidTerms {
  /** The pro's id. */
  id: number;
  first_name: string;
  last_name: string;
  pro_website_url_suffix?: string | null;
  rates?: { date: string; times: OfferedTime[] }[];
  /** The older form of `rates`, with the same terms for all times. Each begins with "yyyy-MM-ddTHH:mm". */
  times?: string[];
}

export interface BidTerms {
  amount?: number | null;
  /** In a job for two, what the other pro costs, even if none is found yet. */
  price_of_others?: number | null;
  homekeeper_notes?: string | null;
  instant_booking?: boolean | null;
}

export interface OfferedTime extends BidTerms {
  time: string;
  status?: string;
}
