import { kind } from '../store.ts';

/** What the application keeps with the account under names of its own. */
export interface Metadata {
  account_id: number;
  name: string;
  value: string;
}

export const metadata = kind<Metadata>('metadata', ({ account_id, name }) => `${account_id}:${name}`);
