import { Injectable, inject } from '@angular/core';
import { DateTime } from 'luxon';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { AwsService, type MediaMetadata as StoredMetadata } from '~/core/media/aws-service';

/** When and where a photo or video of a job was taken. */
export interface MediaMetadata extends StoredMetadata {
  /** ISO, in the time zone of the place, else of this device. */
  displayDate: string | null;
  /** "latitude, longitude", or `LOCATION_UNAVAILABLE`. Show it through `translate`. */
  location: string;
}

export const LOCATION_UNAVAILABLE = 'Location unavailable - using property location for report';

@Injectable({ providedIn: 'root' })
export class MediaMetadataService {
  private readonly aws = inject(AwsService);
  private readonly queries = inject(QueryClient);

  /** A stored file never changes, so each is read once. */
  of(url: string): QuerySource<MediaMetadata> {
    return {
      key: ['outside', 'media-metadata', url],
      fetch: async () => describeMedia(await this.aws.getObjectMetadata(url)),
      age: Infinity,
    };
  }

  /** Null if the file cannot be read. */
  getMetadata(url: string): Promise<MediaMetadata | null> {
    return this.queries.fetch(this.of(url)).catch(() => null);
  }
}

export function describeMedia(stored: StoredMetadata): MediaMetadata {
  const { latitude, longitude, date, timezone } = stored;
  const taken = DateTime.fromISO(date ?? '', { zone: 'utc' });
  const isPlaced = [latitude, longitude].every((degrees) => degrees && degrees !== '0' && degrees !== 'NaN');
  return {
    ...stored,
    displayDate: taken.setZone(timezone ?? 'local').toISO() ?? taken.toLocal().toISO(),
    location: isPlaced ? `${latitude}, ${longitude}` : LOCATION_UNAVAILABLE,
  };
}
