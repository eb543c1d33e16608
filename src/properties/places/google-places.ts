/// <reference types="google.maps" />
import { importLibrary, setOptions } from '@googlemaps/js-api-loader';
import type { Place, Places, PlaceSuggestion } from './places';

type Component = google.maps.GeocoderAddressComponent;

/** Google's library, loaded with the first search. */
export class GooglePlaces implements Places {
  constructor(key: string) {
    setOptions({ key });
  }

  async search(text: string, countryCode?: string): Promise<PlaceSuggestion[]> {
    const { AutocompleteService } = await importLibrary('places');
    const { predictions } = await new AutocompleteService().getPlacePredictions({
      input: text,
      types: ['geocode'],
      ...(countryCode && { componentRestrictions: { country: countryCode } }),
    });
    return predictions.map(({ place_id, description, structured_formatting }) => ({
      placeId: place_id,
      value: description,
      display: description,
      street: structured_formatting.main_text,
    }));
  }

  async find(placeId: string): Promise<Place> {
    const { Geocoder } = await importLibrary('geocoding');
    const { results } = await new Geocoder().geocode({ placeId });
    const [result] = results;
    if (!result) throw new Error('This address could not be found.');
    const { address_components: components, geometry } = result;
    const country = find(components, 'country');
    return {
      // The nearest kind of town wins, wherever it stands in the list.
      city: find(components, 'locality', 'postal_town', 'sublocality')?.long_name ?? '',
      state: find(components, 'administrative_area_level_1')?.long_name ?? '',
      countryCode: country?.short_name ?? '',
      countryName: country?.long_name ?? '',
      postalCode: find(components, 'postal_code')?.long_name ?? '',
      latitude: geometry.location.lat(),
      longitude: geometry.location.lng(),
    };
  }
}

function find(components: Component[], ...types: string[]): Component | undefined {
  return types.map((type) => components.find((component) => component.types.includes(type))).find(Boolean);
}
