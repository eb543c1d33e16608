import type { ActivityTimeline } from '~/models/activity-timeline';
import { marksOf, northOf } from './map-marks';

it('marks only reports that have a position', () => {
  const moment = (text: string, latitude: number | null, longitude: number | null) => ({
    id: 1,
    type: 'cleaning_update',
    sent_at: '',
    data: { text, latitude, longitude, created_at: '' },
  });
  const items = [moment('Here', 32.7, -117.2), moment('Nowhere', null, null), moment('Half', 32.7, null)];
  const timelines: ActivityTimeline[] = [{ homekeeper_job_id: 1, activity_timeline_items: items }];
  const headers = (property: Parameters<typeof marksOf>[0]) =>
    marksOf(property, timelines).map(({ header }) => header);

  expect(headers({ address1: '1 Elm St', latitude: 32.8, longitude: -117.1 })).toEqual(['Here', '1 Elm St']);
  expect(headers({ address1: '1 Elm St', latitude: null, longitude: null })).toEqual(['Here']);
  expect(headers(undefined)).toEqual(['Here']);
});

it.each([
  [10, 10, 10 + 50 / 1024],
  [10, 0, 60],
  [80, 0, 90],
])('centres the map for a popup at latitude %d and zoom %d on latitude %d', (latitude, zoom, north) => {
  expect(northOf([5, latitude], zoom)).toEqual([5, north]);
});
