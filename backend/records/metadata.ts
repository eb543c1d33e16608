import { kind } from '../store.ts';

/** Values that the application stores with the account, under its own names. */
export interface Metadata {
  account_id: number;
  name: string;
  value: string;
}

export const metadata = kind<Metadata>('metadata', ({ account_id, name }) => `${account_id}:${name}`);
