import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import type { ImportKind } from '~/core/csv/row-import';
import { RowProblem } from '~/core/csv/row-problem';
import { translate } from '~/core/translation/translation-service';
import { isCountryCode } from '../countries';
import type { NewAddress } from '../new-address';
import { withLeadingZeros } from '../postal-codes';
import { AddressFormService } from './address-form-service';
import { AddressesService } from './addresses-service';

type Place = Pick<NewAddress, 'address1' | 'address2' | 'city' | 'zip'>;

const NOT_FOUND = new RowProblem(
  'Error Uploading',
  'Google Maps did not return any results for the following properties:',
);

/** The properties of a CSV file, for `RowImport`. Their state and position are looked up. */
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
  readonly texts = {
    running: 'Importing properties. This may take some time.',
    ready: (count: number) =>
      count === 1 ? '1 property ready to be added!' : '{count} properties ready to be added!',
    skipped: (count: number) =>
      count === 1 ? 'Skipped adding 1 property' : 'Skipped adding {count} properties',
    nothingReady:
      'None of your properties were imported successfully. Please download the template above to ensure you have the correct format. Leave the unit or nickname column blank if there is no unit.',
    toAdd: 'Properties to Add:',
    present: new RowProblem(
      'Already Added',
      "We'll skip adding these properties because you already added them to VESK:",
    ),
    repeated: new RowProblem(
      'Duplicate Imports',
      "You uploading the following properties twice so we'll only upload it once:",
    ),
  };

  describe(property: NewAddress) {
    return [
      { label: 'Unit:', value: property.address2 || translate('none') },
      { label: 'City:', value: property.city },
      { label: 'Zip:', value: property.zip },
      { label: 'Nickname:', value: property.address_name ?? '' },
      { label: 'Country Code:', value: property.country_code },
      { label: 'State:', value: property.add_state },
    ];
  }

  read([
    address1 = '',
    address2 = '',
    city = '',
    zip = '',
    address_name = '',
    country = '',
  ]: string[]): NewAddress {
    const country_code = country.toUpperCase() || 'US';
    if (!address1 || !isCountryCode(country_code)) throw NOT_FOUND;
    const address = { address1, address2, city, address_name, country_code };
    return {
      ...address,
      zip: withLeadingZeros(zip, country_code),
      add_state: '',
      latitude: null,
      longitude: null,
    };
  }

  async complete(property: NewAddress): Promise<NewAddress> {
    const { state, latitude, longitude } = (await this.locate(property).catch(() => undefined)) ?? {};
    if (!state || !latitude || !longitude) throw NOT_FOUND;
    return { ...property, add_state: state, latitude, longitude };
  }

  async findPresent() {
    const known = await this.client.getAddresses(true);
    return (property: NewAddress) => known.some((other) => this.repeats(property, other));
  }

  /** Whether both are one home. Without a unit, `property` may be any home at the address. */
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

  private async locate({ address1, city, zip, country_code }: NewAddress) {
    const [suggestion] = await this.places.search(`${address1} ${city} ${zip}`.trim(), country_code);
    return suggestion?.locate();
  }
}
