import { nowInMs } from '../clock.ts';
import { kind, type Store } from '../store.ts';
import { addresses } from './address.ts';

/** A pro's offer to do a service at a price. */
export interface Proposal {
  account_id: number;
  /** Opens and answers the proposal without a sign-in. */
  uuid: string;
  homekeeper_id: number;
  /** Where the proposal is valid. */
  address_ids: number[];
  status: 'pending' | 'accepted' | 'rejected';
  /** The platform's service of the same kind. `service_name` is the pro's name for it. */
  service_type_key: string;
  service_name: string;
  description: string;
  /** In cents. */
  price: number;
  created_at: string;
}

export const proposals = kind<Proposal>('proposal', (proposal) => proposal.uuid);

const offeredFor = 30 * 24 * 60 * 60 * 1000;

/** Whether the proposal was accepted or still can be, and has a property left. */
export function isValid(store: Store, { status, created_at, account_id, address_ids }: Proposal): boolean {
  if (!address_ids.some((id) => store.get(addresses, account_id, id))) return false;
  return status === 'accepted' || (status === 'pending' && nowInMs() - Date.parse(created_at) <= offeredFor);
}
