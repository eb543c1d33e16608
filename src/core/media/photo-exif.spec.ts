import { DateTime } from 'luxon';
import { type PhotoExif, exifDate, exifPosition } from './photo-exif';

describe('exifPosition', () => {
  it.each<[string, PhotoExif, [number, number] | null]>([
    [
      'fractions, south and west',
      {
        GPSLatitude: '33/1,30/1,0/1',
        GPSLatitudeRef: 'S',
        GPSLongitude: '70/1,45/1,3600/100',
        GPSLongitudeRef: 'W',
      },
      [-33.5, -70.76],
    ],
    [
      'an iPhone record',
      { GPS: { Latitude: 37.7, LatitudeRef: 'N', Longitude: 122.4, LongitudeRef: 'W' } },
      [37.7, -122.4],
    ],
    ['decimal degrees with their sign', { latitude: -33.5, longitude: 0, GPSLongitudeRef: 'E' }, [-33.5, 0]],
    ['unreadable fractions', { GPSLatitude: 'x', GPSLongitude: '1/0' }, null],
    ['nothing', {}, null],
  ])('reads %s', (_case, exif, expected) => {
    const position = exifPosition(exif);
    expect(position && [position.latitude, position.longitude]).toEqual(expected);
  });
});

it('takes the camera’s time as local time', () => {
  expect(exifDate({ DateTimeOriginal: '2024:03:05 14:30:00' })).toBe(
    DateTime.local(2024, 3, 5, 14, 30).toISO(),
  );
  expect(exifDate({ CreateDate: new Date(0) })).toBe('1970-01-01T00:00:00.000Z');
  expect(exifDate({ DateTimeOriginal: '0000:00:00 00:00:00' })).toBeNull();
});
