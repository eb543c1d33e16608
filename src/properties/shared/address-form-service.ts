import { Injectable } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { environment } from '~/core/environment/environment';
import type { Address } from '~/models/address';
import type { Place, Places, PlaceSuggestion } from '../places/places';

/**
 * Completes typed addresses and tells where they lie: with Google when the deployment has a key for it, else from a
 * gazetteer of the application's own. Forms use it through `AddressEntry`.
 */
@Injectable({ providedIn: 'root' })
export class AddressFormService {
  private places?: Promise<Places>;

  /** Google's suggestions have to name their source. */
  readonly isPoweredByGoogle = environment.google_maps_key !== '';

  /** Searches in one country (two letters), or everywhere. */
  async search(text: string, countryCode?: string): Promise<PlaceSuggestion[]> {
    if (text.trim().length < 2) return [];
    return (await this.load()).search(text, countryCode);
  }

  async getLocationByCoordinates(latitude: number, longitude: number): Promise<Place | null> {
    return (await this.load()).placeAt(latitude, longitude);
  }

  /** The property from above. */
  addressImage(address: Address): QuerySource<Blob> {
    return {
      key: ['outside', 'address-image', address.address1, address.add_state ?? '', address.zip],
      fetch: async () => (await this.load()).getAddressImage(address),
      age: Infinity,
    };
  }

  /** Whether the text names a post-office box, where no pro can go. */
  addressError(text: string): boolean {
    return /(po|p\.o\.?|p o\.?|p\. o) box/i.test(text);
  }

  private load(): Promise<Places> {
    this.places ??= loadPlaces().catch((error: unknown) => {
      this.places = undefined;
      throw error;
    });
    return this.places;
  }
}

async function loadPlaces(): Promise<Places> {
  if (!environment.google_maps_key) return new (await import('../places/local-places')).LocalPlaces();
  return new (await import('../places/google-places')).GooglePlaces(environment.google_maps_key);
}
