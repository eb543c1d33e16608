import { fail } from '../http.ts';
import { checklists, type Checklist } from '../records/checklist.ts';
import type { Job } from '../records/job.ts';
import { isCleaning, services, type Service } from '../records/service.ts';
import type { Store, Stored } from '../store.ts';

/** The key that makes a list the default: at a property, for a service, for both, or for the whole account. */
export function defaultKey({ address_id, service }: { address_id?: number; service?: string }): string {
  const parts = [...(address_id ? ['address', address_id] : []), ...(service ? [service] : [])];
  return `default_list.${parts.join('.') || 'account'}`;
}

/** The property and service that a key names. For any other text, the call fails. */
export function readKey(key: string): { address_id?: number; service?: Service } {
  const [, property, rest] = /^default_list(?:\.address\.([1-9]\d{0,14}))?(?:\.(.+))?$/.exec(key) ?? [];
  const service = services.find(({ key }) => key === rest);
  const isKnown = service ?? (property ? rest === undefined : rest === 'account');
  if (!isKnown) fail(422, 'This setting does not exist.');
  return { ...(property && { address_id: Number(property) }), ...(service && { service }) };
}

/**
 * Makes a new list the default for cleanings, because no job would use it otherwise. The account's first list becomes
 * the default at all properties, and a list made of a home's rooms only at that home. Does nothing if the cleanings
 * there already have a default.
 */
export function serveCleanings(store: Store, account: number, list: Stored<Checklist>): Stored<Checklist> {
  const key = defaultKey(list);
  const isServed = store
    .list(checklists, account)
    .some(
      ({ id, address_id, is_of_home, default_keys }) =>
        default_keys.includes(defaultKey({})) ||
        default_keys.includes(key) ||
        (!list.address_id && !address_id && !is_of_home && id !== list.id),
    );
  if (isServed) return list;
  const change = { default_keys: [...list.default_keys, key], unchosen_key: key };
  return store.update(checklists, account, list.id, change) ?? list;
}

/** Makes a list the default for this key, in place of the earlier one. With `false`, the list loses the key. */
export function setDefault(store: Store, account: number, listId: number, key: string, value = true): void {
  store.transaction(() => {
    for (const { id, default_keys, unchosen_key } of store.list(checklists, account)) {
      if (key === unchosen_key && (value || id === listId))
        store.unset(checklists, account, id, 'unchosen_key');
      const holds = default_keys.includes(key);
      const willHold = id === listId ? value : holds && !value;
      if (holds === willHold) continue;
      store.update(checklists, account, id, {
        default_keys: willHold ? [...default_keys, key] : default_keys.filter((other) => other !== key),
      });
    }
  });
}

export function defaultFor(job: Job, lists: readonly Stored<Checklist>[]): Stored<Checklist> | undefined {
  const { address_id, service_type_key: service } = job;
  const serves = ({ default_keys, unchosen_key }: Checklist, key: string) =>
    default_keys.includes(key) && (key !== unchosen_key || isCleaning(job));
  const keys = [{ address_id, service }, { service }, { address_id }, {}].map(defaultKey);
  return keys.map((key) => lists.find((list) => serves(list, key))).find(Boolean);
}
