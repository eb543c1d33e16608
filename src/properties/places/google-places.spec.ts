import { GooglePlaces } from './google-places';

it('searches for addresses in one country and tells where the chosen address lies', async () => {
  const part = (types: string[], longText: string, shortText = longText) => ({ types, longText, shortText });
  const place = {
    location: { lat: () => 51.5, lng: () => -0.1 },
    addressComponents: [
      part(['sublocality', 'political'], 'Soho'),
      part(['postal_town'], 'London'),
      part(['administrative_area_level_1'], 'England'),
      part(['country'], 'United Kingdom', 'GB'),
      part(['postal_code'], 'W1D 3QU'),
    ],
  };
  const prediction = {
    text: { text: '1 Dean Street, London, UK' },
    mainText: { text: '1 Dean Street' },
    toPlace: () => ({ fetchFields: async () => ({ place }) }),
  };
  const fetchAutocompleteSuggestions = vi.fn(async (_request: object) => ({
    suggestions: [{ placePrediction: prediction }],
  }));
  const library = {
    AutocompleteSessionToken: class {},
    AutocompleteSuggestion: { fetchAutocompleteSuggestions },
  };
  vi.stubGlobal('google', { maps: { importLibrary: async () => library } });

  const [suggestion] = await new GooglePlaces('key').search('1 dean', 'GB');
  expect(fetchAutocompleteSuggestions.mock.lastCall).toMatchObject([
    { input: '1 dean', includedRegionCodes: ['GB'] },
  ]);
  expect(suggestion).toMatchObject({ value: '1 Dean Street, London, UK', street: '1 Dean Street' });
  expect(await suggestion!.locate()).toEqual({
    city: 'London',
    state: 'England',
    countryCode: 'GB',
    countryName: 'United Kingdom',
    postalCode: 'W1D 3QU',
    latitude: 51.5,
    longitude: -0.1,
  });
  vi.unstubAllGlobals();
});
