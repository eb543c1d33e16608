import { now } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { groups } from '../records/group.ts';
import { webhooks, type EventKey, type Webhook } from '../records/webhook.ts';
import type { Store } from '../store.ts';
import { deliver } from './deliver.ts';

type Listener = (account: number, event: EventKey, data: object) => void;

const listeners = new WeakMap<Store, Listener[]>();

/** Calls the listener for everything that is announced in this store, within the transaction of each change. */
export function listen(store: Store, listener: Listener): void {
  listeners.set(store, [...(listeners.get(store) ?? []), listener]);
}

/**
 * Tells listeners that something has happened in the account. Call it in the transaction of the change, so that nobody
 * hears of a change that is undone. A group's webhook only gets records with the `address_id` of one of its properties.
 *
 *     announce(backEnd, account, 'task.created', task);
 */
export function announce(
  { store }: Pick<BackEnd, 'store'>,
  account: number,
  event: EventKey,
  data: object,
): void {
  const property = 'address_id' in data ? data.address_id : null;
  const concerns = ({ account_team_id }: Webhook) =>
    account_team_id === null ||
    store.get(groups, account, account_team_id)?.address_ids.some((id) => id === property);

  const created_at = now();
  for (const webhook of store.list(webhooks, account)) {
    if (webhook.state === 'active' && webhook.events.includes(event) && concerns(webhook)) {
      deliver(store, account, webhook, { event_type: event, created_at, data });
    }
  }
  for (const listener of listeners.get(store) ?? []) listener(account, event, data);
}
