/** What a pro offers for a job request. Amounts are in cents. */
export interface HomekeeperBid extends BidTerms {
  /** Of the pro. */
  id: number;
  first_name: string;
  last_name: string;
  pro_website_url_suffix?: string | null;
  rates?: { date: string; times: (BidTerms & { time: string; status?: string })[] }[];
  /** The older form, with the same terms for all: "yyyy-MM-ddTHH:mm", which "-" and more may follow. */
  times?: string[];
}

export interface BidTerms {
  amount?: number | null;
  /** What the other pro of a job for two costs, who comes then or was chosen for that time. */
  price_of_others?: number | null;
  homekeeper_notes?: string | null;
  instant_booking?: boolean | null;
}
