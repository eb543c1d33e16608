import { kind } from '../store.ts';

/** The public page of what one pro and one client have with each other. */
export interface ClientHub {
  uuid: string;
  account_id: number;
  homekeeper_id: number;
}

export const clientHubs = kind<ClientHub>('client-hub', (hub) => hub.uuid);
