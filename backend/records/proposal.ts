import { nowInMs } from '../clock.ts';
import { kind, type Store } from '../store.ts';
import { addresses } from './address.ts';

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

/** Neither rejected, nor left unanswered for more than 30 days, nor for deleted properties only. */
export function isValid(store: Store, { status, created_at, account_id, address_ids }: Proposal): boolean {
  if (!address_ids.some((id) => store.get(addresses, account_id, id))) return false;
  return status === 'accepted' || (status === 'pending' && nowInMs() - Date.parse(created_at) <= offeredFor);
}
