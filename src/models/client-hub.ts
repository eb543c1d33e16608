import type { Invoice } from './invoice';
import type { Proposal } from './proposal';

/** The bills and proposals between a private pro and a client, and their next job. */
export interface ClientHub {
  client_hub_details: {
    /** The state is "active" when the client has an account. */
    customer: { name: string; email: string; state: string };
    team: { name: string; owner: { name: string; email: string | null; phone: string | null } };
  };
  pending_invoices: HubBill[];
  paid_invoices: HubBill[];
  pending_proposals: Proposal[];
  accepted_proposals: Proposal[];
  next_job: { start_date: string | null } | null;
}

/** What a client hub tells of a bill. */
export type HubBill = Pick<Invoice, 'id' | 'amount' | 'amount_due' | 'full_paid' | 'created_at'> & {
  items: { service_details: { date: string } | null }[];
};
