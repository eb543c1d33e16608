import { DateTime } from 'luxon';

/** When and where a photo was taken, as our reader or the phone's picker gives it. */
export interface PhotoExif {
  latitude?: number;
  longitude?: number;
  GPS?: { Latitude?: number; LatitudeRef?: string; Longitude?: number; LongitudeRef?: string };
  /** Degrees, minutes and seconds as fractions: "37/1,46/1,2640/100". */
  GPSLatitude?: unknown;
  GPSLatitudeRef?: string;
  GPSLongitude?: unknown;
  GPSLongitudeRef?: string;
  CreateDate?: Date | string;
  /** "2024:03:05 14:30:00", in local time of the place. */
  DateTimeOriginal?: Date | string;
}

/** When and where a photo was taken; null if the file does not say so. */
export async function readExif(photo: Blob): Promise<PhotoExif | null> {
  try {
    const { parse } = await import('exifr');
    const pick = [
      'CreateDate',
      'DateTimeOriginal',
      'GPSLatitude',
      'GPSLatitudeRef',
      'GPSLongitude',
      'GPSLongitudeRef',
    ];
    return ((await parse(photo, pick)) as PhotoExif | undefined) ?? null;
  } catch {
    return null;
  }
}

/** In decimal degrees, negative in the south and the west. */
export function exifPosition(exif: PhotoExif): { latitude: number; longitude: number } | null {
  const latitude =
    exif.latitude ??
    toDegrees(exif.GPS?.Latitude ?? exif.GPSLatitude, exif.GPS?.LatitudeRef ?? exif.GPSLatitudeRef);
  const longitude =
    exif.longitude ??
    toDegrees(exif.GPS?.Longitude ?? exif.GPSLongitude, exif.GPS?.LongitudeRef ?? exif.GPSLongitudeRef);
  return latitude === null || longitude === null ? null : { latitude, longitude };
}

/** When the photo was taken, as an ISO date-time. */
export function exifDate({ CreateDate, DateTimeOriginal }: PhotoExif): string | null {
  return toIso(CreateDate) ?? toIso(DateTimeOriginal);
}

function toDegrees(value: unknown, reference = ''): number | null {
  const degrees = typeof value === 'number' ? value : typeof value === 'string' ? sumOfFractions(value) : NaN;
  if (!Number.isFinite(degrees)) return null;
  return /^[SW]/i.test(reference) ? -Math.abs(degrees) : degrees;
}

function sumOfFractions(text: string): number {
  return text
    .split(',')
    .map((fraction) => {
      const [numerator, denominator = 1] = fraction.split('/').map(Number);
      return (numerator ?? NaN) / denominator;
    })
    .reduce((sum, part, index) => sum + part / 60 ** index, 0);
}

function toIso(date: Date | string | undefined): string | null {
  if (!date) return null;
  if (typeof date !== 'string') return DateTime.fromJSDate(date).toUTC().toISO();
  const local = DateTime.fromFormat(date, 'yyyy:MM:dd HH:mm:ss');
  return (local.isValid ? local : DateTime.fromISO(date)).toISO();
}
