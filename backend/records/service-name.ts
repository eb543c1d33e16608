import { kind, type Reader } from '../store.ts';
import { findService } from './service.ts';

/** The account's own name for a service of the platform. Empty once the platform's name applies again. */
export interface ServiceName {
  account_id: number;
  key: string;
  name: string;
}

export const serviceNames = kind<ServiceName>(
  'service-name',
  ({ account_id, key }) => `${account_id}:${key}`,
);

/** The service's name as the account sees it. Pros see the platform's. */
export const ownServiceName = (session: Reader, key: string): string =>
  session.list(serviceNames).find((own) => own.key === key)?.name || findService(key).name;
