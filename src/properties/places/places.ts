import type { Address } from '~/models/address';

/** An address that a search offers. */
export interface PlaceSuggestion {
  /** The whole address, which the field shows after the choice. */
  value: string;
  display: string;
  street: string;
  locate: () => Promise<Place>;
}

/** Where an address lies. Unknown texts are empty. */
export interface Place {
  city: string;
  /** The state or region, written out. */
  state: string;
  countryCode: string;
  countryName: string;
  postalCode: string;
  latitude: number;
  longitude: number;
}

/** A service that completes addresses and locates them. Without a country it searches everywhere. */
export interface Places {
  search(text: string, countryCode?: string): Promise<PlaceSuggestion[]>;
  /** The place at a position; null where nothing is known. */
  placeAt(latitude: number, longitude: number): Promise<Place | null>;
  /** The property from above, as a PNG of 1280 by 1280 pixels. */
  getAddressImage(address: Address): Promise<Blob>;
}
