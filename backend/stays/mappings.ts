import type { MappingVariable } from '../../src/integrations/source-mapping.ts';
import { partnerFields } from '../outside/partner-system.ts';
import { clock } from '../query.ts';
import { customFieldKind, type CustomField } from '../records/custom-field.ts';
import type { Reservation } from '../records/reservation.ts';
import { mappings, type Mapping, type Source } from '../records/source.ts';
import type { Store, Stored } from '../store.ts';

const asTime = (value: unknown) => clock.safeParse(value).data;
const asInteger = (value: unknown) => (/^-?\d+$/.test(String(value)) ? Number(value) : undefined);
const asCount = (value: unknown) => (/^\d+$/.test(String(value)) ? Number(value) : undefined);

const readers = {
  string: (value: unknown) => (typeof value === 'object' ? undefined : String(value as string)),
  integer: asInteger,
  boolean: (value: unknown) => ![false, 0, 'false'].includes(value as string),
};

/** Fields of a stay that a mapping can fill. Their ids are above record ids, so none is taken for a custom field. */
export const overridableFields = (
  [
    ['Check In Time', 'check_in_time', asTime],
    ['Check Out Time', 'check_out_time', asTime],
    ['Guests', 'total_guests', asCount],
    ['Adults', 'total_adults', asCount],
    ['Children', 'total_children', asCount],
    ['Infants', 'total_infants', asCount],
    ['Pets', 'total_pets', asCount],
  ] as const
).map(([field_name, key, read], position) => ({ id: 900_000_001 + position, field_name, key, read }));

export function variablesOf({ format }: Source): MappingVariable[] {
  const examples = format === 'icalendar' ? { summary: 'Reserved', description: '' } : partnerFields;
  return Object.entries(examples).map(([name, value]): MappingVariable => ({
    variable: `{{${name}}}`,
    example: String(value),
  }));
}

type Target = (typeof overridableFields)[number] | Stored<CustomField>;

export function targetOf(
  store: Store,
  account: number,
  { field_id, field_type }: Pick<Mapping, 'field_id' | 'field_type'>,
): Target | undefined {
  return field_type === 'UserCustomField'
    ? store.get(customFieldKind, account, field_id)
    : overridableFields.find(({ id }) => id === field_id);
}

export type Rule = Stored<Mapping> & { target: Target };

/** The source's mappings, except those whose custom field was deleted. */
export const rulesOf = (store: Store, account: number, source: { id: number }): Rule[] =>
  store
    .list(mappings, account)
    .filter(({ source_id }) => source_id === source.id)
    .flatMap((mapping) => {
      const target = targetOf(store, account, mapping);
      return target ? [{ ...mapping, target }] : [];
    });

/**
 * The fields that the mappings make from a source's record, without values that are missing or don't fit. Custom values
 * that people entered stay, unless a mapping fills or has filled them.
 */
export function mappedFields(
  rules: Rule[],
  record: Record<string, unknown>,
  before?: Pick<Reservation, 'custom_fields' | 'mapped_keys'>,
): Partial<Reservation> {
  const own: Record<string, unknown> = {};
  const custom: Reservation['custom_fields'] = {};
  for (const { target, source_data } of rules) {
    const sent = (source_data && record[source_data.slice(2, -2)]) ?? '';
    if (sent === '') continue;
    const value = 'field_key' in target ? readers[target.field_type](sent) : target.read(sent);
    if (value === undefined) continue;
    if ('field_key' in target) custom[target.field_key] = value;
    else own[target.key] = value;
  }
  const kept = Object.entries(before?.custom_fields ?? {}).filter(
    ([key]) => key in custom || !before?.mapped_keys.includes(key),
  );
  return {
    ...own,
    custom_fields: { ...Object.fromEntries(kept), ...custom },
    mapped_keys: Object.keys(custom),
  };
}
