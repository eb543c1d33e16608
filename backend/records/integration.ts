import { kind } from '../store.ts';

/** A tool that is connected to the account. */
export type CustomerIntegration =
  | { type: 'remote_property_access'; key: 'remote_lock' }
  | { type: 'hris'; key: 'merge'; integration_data: { name: string } };

export const customerIntegrations = kind<CustomerIntegration>('customer-integration');
