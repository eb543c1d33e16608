import { fail } from '../http.ts';
import { checklists, type Checklist } from '../records/checklist.ts';
import type { Job } from '../records/job.ts';
import { services, type Service } from '../records/service.ts';
import type { Store, Stored } from '../store.ts';

/** The key that makes a list the default at a property, for a service, for both, or with neither for the account. */
export function defaultKey({ address_id, service }: { address_id?: number; service?: string }): string {
  const parts = [...(address_id ? ['address', address_id] : []), ...(service ? [service] : [])];
  return `default_list.${parts.join('.') || 'account'}`;
}

/** What a key names; any other text ends the request. */
export function readKey(key: string): { address_id?: number; service?: Service } {
  const [, property, rest] = /^default_list(?:\.address\.([1-9]\d{0,14}))?(?:\.(.+))?$/.exec(key) ?? [];
  const service = services.find(({ key }) => key === rest);
  const isKnown = service ?? (property ? rest === undefined : rest === 'account');
  if (!isKnown) fail(422, 'This setting does not exist.');
  return { ...(property && { address_id: Number(property) }), ...(service && { service }) };
}

/**
 * What a new list is the default for: the account's first one for the account, and one that is made of a home's rooms
 * for that home, unless another list serves there. Else no job would use them.
 */
export function firstKeys(store: Store, account: number, home: { address_id?: number } = {}): string[] {
  const keys = [defaultKey({}), defaultKey(home)];
  const isServed = store
    .list(checklists, account)
    .some(
      ({ address_id, default_keys }) =>
        keys.some((key) => default_keys.includes(key)) || (!home.address_id && !address_id),
    );
  return isServed ? [] : keys.slice(1);
}

/** Gives a list the key and takes it from its former holder, or with `false` takes it from this list. */
export function setDefault(store: Store, account: number, listId: number, key: string, value = true): void {
  store.transaction(() => {
    for (const { id, default_keys } of store.list(checklists, account)) {
      const holds = default_keys.includes(key);
      const willHold = id === listId ? value : holds && !value;
      if (holds === willHold) continue;
      store.update(checklists, account, id, {
        default_keys: willHold ? [...default_keys, key] : default_keys.filter((other) => other !== key),
      });
    }
  });
}

export function defaultFor(
  { address_id, service_type_key: service }: Job,
  lists: readonly Stored<Checklist>[],
): Stored<Checklist> | undefined {
  const keys = [{ address_id, service }, { service }, { address_id }, {}].map(defaultKey);
  return keys.map((key) => lists.find(({ default_keys }) => default_keys.includes(key))).find(Boolean);
}
