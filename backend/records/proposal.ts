import { kind } from '../store.ts';

/** A pro's offer of a service at a price. */
export interface Proposal {
  uuid: string;
  homekeeper_id: number;
  /** Where it is valid. */
  address_ids: number[];
  status: 'pending' | 'accepted';
  /** The platform's service of the same kind, and the pro's name for it. */
  service_type_key: string;
  service_name: string;
  description: string;
  /** In cents. */
  price: number;
  created_at: string;
}

export const proposals = kind<Proposal>('proposal');
