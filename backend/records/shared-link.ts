import { kind } from '../store.ts';

/** Opens one record to whoever knows its uuid. */
export interface SharedLink {
  uuid: string;
  account_id: number;
  link_origin_key: 'booking' | 'address_task_list';
  link_origin_id: number;
  /** Where a checklist is to be done. */
  address_id?: number;
}

export const sharedLinks = kind<SharedLink>('shared-link', (link) => link.uuid);
