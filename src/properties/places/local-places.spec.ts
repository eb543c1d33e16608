import { LocalPlaces } from './local-places';

describe('LocalPlaces', () => {
  const places = new LocalPlaces();
  const find = async (text: string, country?: string) => {
    const [suggestion] = await places.search(text, country);
    return { value: suggestion!.value, ...(await suggestion!.locate()) };
  };

  it.each([
    ['123 mai', 'US', '123 Main Street, New York, NY, USA'],
    ['123 main st aus', 'US', '123 Main Street, Austin, TX, USA'],
    ['12 new york avenue', 'US', '12 New York Avenue, New York, NY, USA'],
    ['4452 Cass Street San Diego 92109', 'US', '4452 Cass Street, San Diego, CA, USA'],
    ['1 Market St, San Francisco, CA, USA', 'US', '1 Market Street, San Francisco, CA, USA'],
    ['12 Foo Lane, Smallville, KS 66002', 'US', '12 Foo Lane, Smallville, KS, USA'],
    ['hauptstr', 'DE', 'Hauptstraße, Berlin, Germany'],
    ['12 york road york', 'GB', '12 York Road, York, UK'],
    ['Rue de Rivoli 4, Paris, France', undefined, '4 Rue de Rivoli, Paris, France'],
  ])('reads "%s" in %s as "%s"', async (text, country, address) => {
    expect((await find(text, country)).value).toBe(address);
  });

  it('places an address in the town that it names, always at the same point', async () => {
    const place = await find('4452 Cass Street San Diego 92109', 'US');
    expect(place).toMatchObject({ city: 'San Diego', state: 'California', postalCode: '92109' });
    expect(Math.hypot(place.latitude - 32.76, place.longitude + 117.13)).toBeLessThan(0.02);
    expect(await find('4452 cass st, san diego', 'US')).toMatchObject({
      latitude: place.latitude,
      longitude: place.longitude,
    });
    expect((await find('4453 Cass Street San Diego', 'US')).latitude).not.toBe(place.latitude);
  });
});
