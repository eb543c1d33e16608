import { nowInMs } from '../clock.ts';
import { fail } from '../http.ts';
import { kind, type Store, type Stored } from '../store.ts';

interface Link {
  uuid: string;
  account_id: number;
}

/** Opens one record for everybody who knows the uuid. */
export interface RecordLink extends Link {
  link_origin_key: 'booking' | 'address_task_list';
  link_origin_id: number;
  /** The property where the checklist is to be done. */
  address_id?: number;
}

/** Lets a person who knows the uuid do one thing for the account, once. */
export interface ActionLink extends Link {
  link_origin_key: 'ai_task';
  action_type: 'ai_task_add_payment_method';
  /** ISO date-time. */
  expires_at: string;
  is_used: boolean;
  /** The chat in which the assistant sent the link. */
  concierge_item_id?: number | undefined;
}

export type SharedLink = RecordLink | ActionLink;

export const sharedLinks = kind<SharedLink>('shared-link', (link) => link.uuid);

export const findLink = (store: Store, uuid: string): Stored<SharedLink> =>
  store.find(sharedLinks, uuid) ?? fail(404, 'This link does not exist any more.');

export const hasExpired = ({ is_used, expires_at }: ActionLink): boolean =>
  is_used || Date.parse(expires_at) <= nowInMs();
