import { isolate } from '~/core/format/isolate';
import type { Address } from '~/models/address';

type Named = Pick<Address, 'address_name' | 'address1' | 'address2' | 'city' | 'zip'>;

/** What a property is called: the name that it was given, else its street and unit. */
export function nameLine(property: Named): string {
  return property.address_name || streetLine(property);
}

export function streetLine({ address1, address2 }: Named): string {
  return join(address1, address2);
}

export function placeLine({ city, zip }: Named): string {
  return join(isolate(city), zip);
}

function join(...parts: (string | null)[]): string {
  return parts.filter(Boolean).join(', ');
}
