import { kind, platform, type Store, type Stored } from '../store.ts';

/** Somebody who does jobs. Private pros were added by the account, the others come through the platform. */
export interface Pro {
  name: string;
  first_name: string;
  last_name: string;
  email: string | null;
  phone: string | null;
  state: 'active' | 'pending';
  is_private: boolean;
  main_team_id: number;
  team_name: string;
}

export const pros = kind<Pro>('pro');

/** One of the account's pros, or one of the platform's. */
export const findPro = (store: Store, account: number, id: number): Stored<Pro> | undefined =>
  store.get(pros, account, id) ?? store.get(pros, platform, id);

/** A pro's place on the list that says who is asked first for a kind of work at a property. */
export interface ProPriority {
  address_id: number;
  service_type_id: number;
  homekeeper_id: number;
  priority: number;
  ignore_homekeeper_availability: boolean;
}

export const proPriorities = kind<ProPriority>('pro-priority');
