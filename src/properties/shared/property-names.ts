import { UNIT_DESIGNATORS } from '~/core/window/unit-designators';
import type { Address } from '~/models/address';
import type { SelectItem } from '~/models/select-item';

const LONGEST_NAME = 28;

type Named = Pick<Address, 'address_name' | 'address1' | 'address2'>;

/** What a property is called: the name that it was given, else its unit and street, shortened. */
export function buildAddressName(property: Named | null | undefined): string {
  if (!property) return '';
  const { address_name: name, address1: street, address2: unit } = property;
  if (name) return name;
  const isDesignated = UNIT_DESIGNATORS.some((word) => unit?.includes(word));
  // Not translated: it is a part of the property's name.
  const prefix = unit ? `${isDesignated ? '' : 'Unit '}${unit} ` : '';
  return (prefix + street).slice(0, LONGEST_NAME);
}

/** A property's full name in a heading: its given name, else its street and unit. */
export function propertyTitle(property: Named | null | undefined): string {
  return property?.address_name || [property?.address1, property?.address2].filter(Boolean).join(' ');
}

/** The properties whose street or name contains the text, in any letter case. One character does not search yet. */
export function searchProperties<Property extends Named>(properties: Property[], search: string): Property[] {
  const text = search.trim().toLowerCase();
  if (text.length < 2) return properties;
  return properties.filter(({ address1, address_name }) =>
    [address1, address_name].some((name) => name?.toLowerCase().includes(text)),
  );
}

/** The property that a list is narrowed to, for what is added there; undefined if the list shows several. */
export function onlyProperty([id, another]: readonly number[]): number | undefined {
  return another ? undefined : id;
}

/** The properties as options of a choice field, by their names, else their streets. */
export function propertyItems(properties: readonly (Named & { id: number })[]): SelectItem<number>[] {
  return properties.map(({ id, address_name, address1 }) => ({
    value: id,
    viewValue: address_name || address1,
    isName: true,
  }));
}

/** The properties as options of a choice field. `withAddOption` adds a last one, 0, to add a property. */
export function parseAddressList(
  properties: readonly (Named & { id: number })[],
  withAddOption = false,
): SelectItem<number>[] {
  const options = properties.map((property) => ({
    viewValue: buildAddressName(property),
    value: property.id,
    isName: true,
  }));
  return withAddOption ? [...options, { viewValue: 'Add Property', value: 0 }] : options;
}
