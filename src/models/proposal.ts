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
  /** Where the offer is valid. */
  addresses: { address: string; unit: string | null; zip: string }[];
  customer?: { email?: string };
}
