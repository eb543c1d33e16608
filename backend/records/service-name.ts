import { kind, type Reader } from '../store.ts';
import { findService } from './service.ts';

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

/** The name that the account is shown. Pros are told the platform's. */
export const ownServiceName = (session: Reader, key: string): string =>
  session.list(serviceNames).find((own) => own.key === key)?.name || findService(key).name;
