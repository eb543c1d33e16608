/** A pro's offer of a service at a price, as the signed-in account reads it. */
export interface AccountProposal {
  uuid: string;
  /** ISO date-time. */
  created_at: string;
  description: string;
  status: 'pending' | 'accepted';
  team: {
    owner: { id: number; first_name: string; last_name: string; email: string | null; phone: string | null };
  };
  /** The price is in cents. */
  proposable: { team_service: { name: string; key: string }; client_price: number };
  /** The properties where the offer is valid. */
  addresses: OfferedPlace[];
  customer?: { email?: string };
}

export interface OfferedPlace {
  /** The street line. */
  address: string;
  unit?: string | null;
  zip: string;
  /** Only sent to people who have the proposal's link. */
  address_name?: string | null;
}

/** A pro's offer, as anybody who has its link reads it. */
export interface Proposal {
  uuid: string;
  /** ISO date-time. */
  created_at: string;
  description: string;
  team: { owner: { id: number; name: string; email: string | null; phone: string | null } };
  customer: {
    name: string;
    email?: string | null;
    /** This list and the next hold the properties where the offer is valid, in the same order. */
    address_ids?: number[];
    addresses?: OfferedPlace[];
  };
  /** The price is in cents. */
  service_details: { service_name: string; price: number; team_service_key: string };
  /** What the pro offers until this proposal is accepted. A service without a price is priced later. */
  takes_place_of?: { service_name: string; price: number | null }[];
}
