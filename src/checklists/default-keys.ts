import { serviceTitle } from '~/core/format/service-title-pipe';
import type { ToDoList } from '~/models/to-do-list';

const PREFIX = 'default_list.';

/** The keys that make a list the default of some jobs. If several fit a job, the first of these wins. */
export const defaultKeys = {
  propertyService: (addressId: number, service: string) => `${PREFIX}address.${addressId}.${service}`,
  accountService: (service: string) => `${PREFIX}${service}`,
  property: (addressId: number) => `${PREFIX}address.${addressId}`,
  account: `${PREFIX}account`,
} as const;

/** The property and the service that a key names. The key of the account names neither. */
export function readDefaultKey(key: string): { addressId: number | null; service: string | null } {
  if (key === defaultKeys.account) return { addressId: null, service: null };
  const rest = key.slice(PREFIX.length);
  const [, addressId, service = null] = /^address\.(\d+)(?:\.(.+))?$/.exec(rest) ?? [];
  return addressId ? { addressId: Number(addressId), service } : { addressId: null, service: rest };
}

export const holdsKey = (list: ToDoList, key: string): boolean =>
  !!list.default_list_settings?.some((setting) => setting.key === key);

export const holderOf = (lists: readonly ToDoList[], key: string): ToDoList | undefined =>
  lists.filter((list) => holdsKey(list, key)).at(-1);

/**
 * The only work ("Regular Cleaning") for which a default set by the back end counts. Empty if a person has chosen the
 * default.
 */
export function onlyWorkOf(list: ToDoList | undefined, key: string): string {
  const setting = list?.default_list_settings?.find((setting) => setting.key === key);
  return readDefaultKey(key).service ? '' : serviceTitle(setting?.service_name ?? '');
}

/** "Sunset Loft (Regular Cleaning)" */
export const withWork = (name: string, work: string): string => (work ? `${name} (${work})` : name);

export const isPropertyDefault = (list: ToDoList, addressId: number): boolean =>
  holdsKey(list, defaultKeys.property(addressId));
