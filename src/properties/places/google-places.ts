/// <reference types="google.maps" />
import { importLibrary, setOptions } from '@googlemaps/js-api-loader';
import type { Place, Places, PlaceSuggestion } from './places';

/** No shops, and nothing larger than a street. */
const ADDRESS_TYPES = ['street_address', 'premise', 'subpremise', 'route'];

/** Google's library, loaded with the first search. */
export class GooglePlaces implements Places {
  /** The searches up to a choice are paid for together. */
  private session?: google.maps.places.AutocompleteSessionToken;

  constructor(key: string) {
    setOptions({ key });
  }

  async search(text: string, countryCode?: string): Promise<PlaceSuggestion[]> {
    const { AutocompleteSessionToken, AutocompleteSuggestion } = await importLibrary('places');
    this.session ??= new AutocompleteSessionToken();
    const { suggestions } = await AutocompleteSuggestion.fetchAutocompleteSuggestions({
      input: text,
      includedPrimaryTypes: ADDRESS_TYPES,
      includedRegionCodes: countryCode ? [countryCode] : [],
      sessionToken: this.session,
    });
    return suggestions.flatMap(({ placePrediction: prediction }) => {
      if (!prediction) return [];
      const value = prediction.text.text;
      const street = prediction.mainText?.text ?? '';
      return { value, display: value, street, locate: () => this.locate(prediction) };
    });
  }

  private async locate(prediction: google.maps.places.PlacePrediction): Promise<Place> {
    this.session = undefined;
    const { place } = await prediction.toPlace().fetchFields({ fields: ['addressComponents', 'location'] });
    if (!place.location) throw new Error('This address has no position.');
    // The nearest kind of town wins, wherever it stands in the list.
    const find = (...types: string[]) =>
      types.map((type) => place.addressComponents?.find((part) => part.types.includes(type))).find(Boolean);
    const country = find('country');
    return {
      city: find('locality', 'postal_town', 'sublocality')?.longText ?? '',
      state: find('administrative_area_level_1')?.longText ?? '',
      countryCode: country?.shortText ?? '',
      countryName: country?.longText ?? '',
      postalCode: find('postal_code')?.longText ?? '',
      latitude: place.location.lat(),
      longitude: place.location.lng(),
    };
  }
}
