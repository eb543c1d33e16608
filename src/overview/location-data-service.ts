import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { QuerySource } from '~/core/data/query-client';
import { environment } from '~/core/environment/environment';
import type { LocationData } from './location-data';
import type { PropertyCodes } from './property-codes';
import type { PropertyData } from './property-data';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

/**
 * Facts about places and houses, for `query()`, from an outside service. They are kept for as long as they stay true. A
 * deployment without that service gets null, and asks nobody.
 */
@Injectable({ providedIn: 'root' })
export class LocationDataService {
  private readonly http = inject(HttpClient);

  /** Weather, utilities, trash pickup and ordinances of a zip code. */
  locationData(zip: string): QuerySource<LocationData> | null {
    return this.source('location_data', { zip, attribute_type: 'all' }, 12 * HOUR);
  }

  propertyCodes(zip: string): QuerySource<PropertyCodes> | null {
    return this.source('location_data', { zip, attribute_type: 'property_codes' }, 90 * DAY);
  }

  propertyData(house: {
    street_address: string;
    city: string;
    state: string;
    zip: string;
  }): QuerySource<PropertyData> | null {
    const { street_address, city, state, zip } = house;
    return this.source('property_data', { street_address, city, state, zip }, 7 * DAY);
  }

  private source<T>(path: string, parameters: Record<string, string>, age: number): QuerySource<T> | null {
    const { property_data_url: base, property_data_key: key } = environment;
    if (!base || !key) return null;
    const address = `${base}${path}?${new URLSearchParams(parameters)}`;
    return {
      key: ['outside', path, parameters],
      fetch: () => firstValueFrom(this.http.get<T>(address, { headers: { 'X-Api-Key': key } })),
      age,
      // Never dropped: 90 days are too long for the cache's timer.
      keep: Infinity,
    };
  }
}
