/** An address that a search offers. */
export interface PlaceSuggestion {
  placeId: string;
  /** The whole address, which the field takes when it is chosen. */
  value: string;
  display: string;
  /** Its street line. */
  street: string;
}

/** Where an address lies. Texts are empty when they are not known. */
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

/** An outside service that completes and places addresses. */
export interface Places {
  /** Without a country it searches everywhere. */
  search(text: string, countryCode?: string): Promise<PlaceSuggestion[]>;
  find(placeId: string): Promise<Place>;
}
