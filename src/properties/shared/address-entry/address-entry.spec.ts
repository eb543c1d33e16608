import { TestBed } from '@angular/core/testing';
import { ClientService } from '~/account/shared/client-service';
import { ApiError } from '~/core/http/api-error';
import type { Address } from '~/models/address';
import type { Place, PlaceSuggestion } from '../../places/places';
import { AddressFormService } from '../address-form-service';
import { AddressesService } from '../addresses-service';
import { AddressEntry } from './address-entry';

const AUSTIN: Place = {
  city: 'Austin',
  state: 'Texas',
  countryCode: 'US',
  countryName: 'United States',
  postalCode: '78701',
  latitude: 30.27,
  longitude: -97.74,
};

describe('AddressEntry', () => {
  const search = vi.fn<(text: string, country?: string) => Promise<PlaceSuggestion[]>>();
  const locate = vi.fn<() => Promise<Place>>();
  const suggest = (value: string) => ({ value, display: value, street: value.split(',')[0]!, locate });
  const addresses = { createAddress: vi.fn(), updateAddress: vi.fn(), setCurrentAddress: vi.fn() };
  const client = { getAddresses: vi.fn() };
  let entry: AddressEntry;

  beforeEach(() => {
    vi.resetAllMocks();
    search.mockResolvedValue([]);
    locate.mockResolvedValue(AUSTIN);
    TestBed.configureTestingModule({
      providers: [
        { provide: AddressFormService, useValue: { search } },
        { provide: AddressesService, useValue: addresses },
        { provide: ClientService, useValue: client },
      ],
    });
    entry = TestBed.runInInjectionContext(() => new AddressEntry());
  });

  const MAIN_STREET = '1 Main Street, Austin, TX, USA';
  const LONG_NAME = 'The House '.repeat(20).trim();
  const inAustin = { city: 'Austin', latitude: 30.27, longitude: -97.74 };
  it.each([
    {
      address: MAIN_STREET,
      fields: { address2: ' 4B ', addressNickname: 'Casa' },
      body: {
        ...inAustin,
        address1: '1 Main Street',
        address2: '4B',
        zip: '78701',
        add_state: 'Texas',
        country_code: 'US',
        address_name: 'Casa',
      },
    },
    { address: MAIN_STREET, place: { state: '' }, body: { add_state: 'TX' } },
    { address: MAIN_STREET, fields: { zipcode: '7870' }, body: null },
    { address: MAIN_STREET, fields: { addressNickname: LONG_NAME }, body: { address_name: LONG_NAME } },
    { address: 'Texas, USA', body: null },
    { country: 'FR', address: 'Rue Oberkampf, Paris', body: { country_code: 'FR', add_state: 'Texas' } },
    {
      country: 'CA',
      address: '1 King Street, Toronto',
      place: { postalCode: 'm5v 2t6' },
      body: { zip: 'M5V 2T6' },
    },
  ])('turns the address "$address" into $body', async ({ country = 'US', address, place, fields, body }) => {
    entry.form.controls.countryCode.setValue(country);
    entry.changeCountry();
    locate.mockResolvedValue({ ...AUSTIN, ...place });
    entry.choose(suggest(address));
    await vi.waitFor(() => expect(entry.place()).not.toBeNull());
    entry.form.patchValue(fields ?? {});
    const made = await entry.check();
    if (body) expect(made).toMatchObject(body);
    else expect(made).toBeNull();
  });

  it('keeps the chosen address when an older search or look-up answers late', async () => {
    let answerSearch = (_found: PlaceSuggestion[]) => {};
    let answerLookUp = (_place: Place) => {};
    search.mockReturnValueOnce(new Promise((resolve) => (answerSearch = resolve)));
    locate.mockReturnValueOnce(new Promise((resolve) => (answerLookUp = resolve)));
    entry.form.controls.address.setValue('1 Ma');
    const searched = entry.search('1 Ma');
    entry.choose(suggest('1 Maple Avenue, Reno, NV, USA'));
    entry.choose(suggest(MAIN_STREET));
    answerSearch([suggest('1 Maple Avenue, Reno, NV, USA')]);
    await searched;
    answerLookUp({ ...AUSTIN, city: 'Reno', postalCode: '89501' });
    expect(await entry.check()).toMatchObject({ address1: '1 Main Street', city: 'Austin', zip: '78701' });
  });

  it('says that an empty address cannot be found', async () => {
    expect(await entry.check()).toBeNull();
    expect(entry.error()).toContain('could not validate your address');
  });

  it('keeps an error until the address is changed, even if the search for the typed text starts later', async () => {
    entry.form.controls.address.setValue('1 Main');
    await entry.check();
    await entry.search('1 Main');
    expect(entry.error()).toContain('could not validate your address');
    entry.form.controls.address.setValue('1 Maple');
    expect(entry.error()).toBe('');
  });

  it('offers addresses to confirm if none was chosen', async () => {
    search.mockResolvedValue([suggest(MAIN_STREET)]);
    entry.form.controls.address.setValue('1 Main');
    expect(await entry.check()).toBeNull();
    expect(entry.toConfirm().map(({ value }) => value)).toEqual([MAIN_STREET]);
    entry.choose(entry.toConfirm()[0]!);
    expect(await entry.check()).toMatchObject({ address1: '1 Main Street' });
  });

  it('creates no second property after a lost answer, even if another entry goes on from the draft', async () => {
    entry.choose(suggest(MAIN_STREET));
    const address = (await entry.check())!;
    const arrived = { ...address, id: 7, address_name: null };
    addresses.createAddress.mockRejectedValue(new ApiError('', 0, 0, {}));
    client.getAddresses.mockResolvedValue([{ ...arrived, id: 6, address2: '4B' }, arrived]);
    await expect(entry.create(address)).rejects.toThrow();
    const next = TestBed.runInInjectionContext(() => new AddressEntry());
    next.restore(entry.draft());
    expect(await entry.create(address)).toBe(arrived);
    expect(await next.create(address)).toBe(arrived);
    expect(addresses.createAddress).toHaveBeenCalledOnce();
  });

  it('creates one property for several presses, and saves later changes to it', async () => {
    const property = { id: 7 } as Address;
    addresses.createAddress.mockRejectedValueOnce(new Error('No connection')).mockResolvedValue(property);
    addresses.updateAddress.mockResolvedValue(property);
    client.getAddresses.mockResolvedValue([]);
    entry.choose(suggest(MAIN_STREET));
    const address = (await entry.check())!;
    await expect(entry.create(address)).rejects.toThrow('No connection');
    expect(await entry.create(address)).toBe(property);
    await entry.create(address);
    expect(addresses.updateAddress).not.toHaveBeenCalled();
    await entry.create({ ...address, address2: '4B' });
    expect(addresses.updateAddress).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ address2: '4B' }),
      7,
    );
    expect(addresses.createAddress).toHaveBeenCalledTimes(2);
  });
});
