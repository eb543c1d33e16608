import type { Address } from '~/models/address';

type Named = Pick<Address, 'address_name' | 'address1' | 'address2' | 'city' | 'zip'>;

/** What a property is called: the name that it was given, else its street and unit. */
export function nameLine({ address_name, address1, address2 }: Named): string {
  return address_name || join(address1, address2);
}

/** Where it is, as far as its name does not say it. */
export function placeLine({ address_name, address1, address2, city, zip }: Named): string {
  return join(...(address_name ? [address1, address2] : []), city, zip);
}

function join(...parts: (string | null)[]): string {
  return parts.filter(Boolean).join(', ');
}
