import { kind } from '../store.ts';

/** What the account calls one of the platform's services. Empty when it goes by the platform's name again. */
export interface ServiceName {
  account_id: number;
  key: string;
  name: string;
}

export const serviceNames = kind<ServiceName>(
  'service-name',
  ({ account_id, key }) => `${account_id}:${key}`,
);
