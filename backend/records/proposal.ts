import { kind } from '../store.ts';

/** A pro's offer of a service at a price. */
export interface Proposal {
  account_id: number;
  /** Opens and answers it without signing in. */
  uuid: string;
  homekeeper_id: number;
  /** Where it is valid. */
  address_ids: number[];
  status: 'pending' | 'accepted' | 'rejected';
  /** The platform's service of the same kind, and the pro's name for it. */
  service_type_key: string;
  service_name: string;
  description: string;
  /** In cents. */
  price: number;
  created_at: string;
}

export const proposals = kind<Proposal>('proposal', (proposal) => proposal.uuid);

const offeredFor = 30 * 24 * 60 * 60 * 1000;

/** Neither rejected, nor left unanswered for more than 30 days. */
export const isValid = ({ status, created_at }: Proposal): boolean =>
  status === 'accepted' || (status === 'pending' && Date.now() - Date.parse(created_at) <= offeredFor);
