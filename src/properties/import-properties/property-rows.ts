import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/client-service';
import type { ImportKind } from '~/core/csv/row-import';
import { RowProblem } from '~/core/csv/row-problem';
import { AddressesService } from '../addresses-service';
import { isCountryCode } from '../countries';
import type { NewAddress } from '../new-address';
import { AddressFormService } from '../places/address-form-service';

type Place = Pick<NewAddress, 'address1' | 'address2' | 'city' | 'zip'>;

const INCOMPLETE = new RowProblem('Missing Details', 'These rows need at least an address and a city:');
const NO_COUNTRY = new RowProblem('Unknown Country', 'Country codes have two letters, such as US or GB:');
const NOT_FOUND = new RowProblem('Address Not Found', 'No place was found for the following properties:');

/** The properties of a CSV file, for `RowImport`. The map tells their state and position. */
@Injectable({ providedIn: 'root' })
export class PropertyRows implements ImportKind<NewAddress> {
  private readonly client = inject(ClientService);
  private readonly addresses = inject(AddressesService);
  private readonly places = inject(AddressFormService);

  readonly columns = ['Address', 'Unit', 'City', 'Zip', 'Nickname', 'Country Code'];
  // Not translated: addresses.
  readonly example = [
    ['123 Main Street', '4B', 'Austin', '78701', 'Casa Verde', 'US'],
    ['5 High Street', '', 'New York', '10001', '', 'US'],
  ];

  read([
    address1 = '',
    address2 = '',
    city = '',
    zip = '',
    address_name = '',
    country = '',
  ]: string[]): NewAddress {
    if (!address1 || !city) throw INCOMPLETE;
    const country_code = country.toUpperCase() || 'US';
    if (!isCountryCode(country_code)) throw NO_COUNTRY;
    const address = { address1, address2, city, zip, address_name, country_code };
    return { ...address, add_state: '', latitude: null, longitude: null };
  }

  async complete(property: NewAddress): Promise<NewAddress> {
    const { address1, city, zip, country_code } = property;
    const [suggestion] = await this.places.search(`${address1}, ${city} ${zip}`.trim(), country_code);
    if (!suggestion) throw NOT_FOUND;
    const { state, latitude, longitude } = await suggestion.locate();
    return { ...property, add_state: state || city, latitude, longitude };
  }

  async findPresent() {
    const known = await this.client.getAddresses(true);
    return (property: NewAddress) => known.some((other) => this.repeats(property, other));
  }

  /** Without a unit it may be any home at that address. */
  repeats(property: NewAddress, other: Place): boolean {
    const isSame = (field: keyof Place) =>
      (property[field] ?? '').toLowerCase() === (other[field] ?? '').toLowerCase();
    return (
      isSame('address1') && isSame('city') && isSame('zip') && (!property.address2 || isSame('address2'))
    );
  }

  create(property: NewAddress) {
    return this.addresses.createOneOfMany(property);
  }

  refresh(): void {
    this.addresses.refreshLists();
  }
}
