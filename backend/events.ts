import { kind, type Store } from './store.ts';

export interface LiveEvent {
  type: string;
  data: unknown;
  /** The event's property decides who hears of the event. */
  address_id?: number | null;
}

const events = kind<LiveEvent>('event');
const kept = 200;

type Listener = (event: LiveEvent & { id: number }) => void;

/** Tells an account's open pages what happened, and keeps the last events for pages that reconnect. */
export class Events {
  readonly #store: Store;
  readonly #listeners = new Map<number, Set<Listener>>();

  constructor(store: Store) {
    this.#store = store;
  }

  publish(account: number, type: string, data: unknown, address_id?: number | null): void {
    const event = this.#store.create(events, account, { type, data, address_id });
    const ids = this.#store.ids(events, account);
    for (const id of ids.slice(0, -kept)) this.#store.remove(events, account, id);
    for (const listener of this.#listeners.get(account) ?? []) listener(event);
  }

  /** Passes on the events after the one with the id `since`, and then all new ones. */
  listen(account: number, since: number | undefined, listener: Listener): () => void {
    if (since !== undefined) {
      this.#store
        .list(events, account)
        .filter((event) => event.id > since)
        .forEach(listener);
    }
    const listeners = this.#listeners.get(account) ?? new Set();
    this.#listeners.set(account, listeners.add(listener));
    return () => listeners.delete(listener);
  }
}
