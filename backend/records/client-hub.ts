import { kind } from '../store.ts';

/** The public page with everything between one pro and one client. */
export interface ClientHub {
  uuid: string;
  account_id: number;
  homekeeper_id: number;
}

export const clientHubs = kind<ClientHub>('client-hub', (hub) => hub.uuid);
