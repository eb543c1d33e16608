/// <reference types="google.maps" />
import { importLibrary, setOptions } from '@googlemaps/js-api-loader';
import type { Address } from '~/models/address';
import type { Place, Places, PlaceSuggestion } from './places';

/** Includes no shops, and nothing larger than a street. */
const ADDRESS_TYPES = ['street_address', 'premise', 'subpremise', 'route'];

const GEOCODING = 'https://maps.googleapis.com/maps/api/geocode/json';
const STATIC_MAPS = 'https://maps.googleapis.com/maps/api/staticmap';

type AddressPart = Pick<google.maps.places.AddressComponent, 'types' | 'longText' | 'shortText'>;

/** Uses Google's library, loaded with the first search. */
export class GooglePlaces implements Places {
  /** All searches up to a choice, which Google bills together. */
  private session?: google.maps.places.AutocompleteSessionToken;

  constructor(private readonly key: string) {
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

  async placeAt(latitude: number, longitude: number): Promise<Place | null> {
    const response = await fetch(`${GEOCODING}?latlng=${latitude},${longitude}&key=${this.key}`);
    const { status, results } = (await response.json()) as google.maps.GeocoderResponse & { status: string };
    if (status === 'ZERO_RESULTS') return null;
    if (status !== 'OK') throw new Error(`Geocoding failed: ${status}`);
    const parts = (results[0]?.address_components ?? []).map(({ types, long_name, short_name }) => ({
      types,
      longText: long_name,
      shortText: short_name,
    }));
    return { ...readParts(parts), latitude, longitude };
  }

  async getAddressImage({ address1, add_state, zip }: Address): Promise<Blob> {
    const [street, state, code] = [address1, add_state, zip].map((part) => encodeURIComponent(part ?? ''));
    const view = 'zoom=20&size=640x640&scale=2&maptype=satellite';
    const response = await fetch(`${STATIC_MAPS}?center=${street}+,${state}+${code}&${view}&key=${this.key}`);
    if (!response.ok) throw new Error('The satellite image could not be loaded.');
    return response.blob();
  }

  private async locate(prediction: google.maps.places.PlacePrediction): Promise<Place> {
    this.session = undefined;
    const { place } = await prediction.toPlace().fetchFields({ fields: ['addressComponents', 'location'] });
    if (!place.location) throw new Error('This address has no position.');
    const position = { latitude: place.location.lat(), longitude: place.location.lng() };
    return { ...readParts(place.addressComponents ?? []), ...position };
  }
}

function readParts(parts: readonly AddressPart[]): Omit<Place, 'latitude' | 'longitude'> {
  // The first of `types` wins, wherever it stands in the list.
  const find = (...types: string[]) =>
    types.map((type) => parts.find((part) => part.types.includes(type))).find(Boolean);
  const country = find('country');
  return {
    city: find('locality', 'postal_town', 'sublocality')?.longText ?? '',
    state: find('administrative_area_level_1')?.longText ?? '',
    countryCode: country?.shortText ?? '',
    countryName: country?.longText ?? '',
    postalCode: find('postal_code')?.longText ?? '',
  };
}
