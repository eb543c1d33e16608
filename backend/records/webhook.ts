import { kind } from '../store.ts';

/** An address that hears of events in the account. */
export interface Webhook {
  webhook_url: string;
  description: string;
  channel: 'webhook' | 'slack';
  state: 'active' | 'inactive';
  events: { key: string; display_name: string }[];
  customer_account_team: { id: number; name: string } | null;
}

export const webhooks = kind<Webhook>('webhook');
