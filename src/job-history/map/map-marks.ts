import type { ActivityTimeline } from '~/models/activity-timeline';
import { getMomentImage } from './moment-image';

export type Point = [longitude: number, latitude: number];

export interface MappedProperty {
  address_name?: string | null;
  address1?: string | null;
  latitude?: number | string | null;
  longitude?: number | string | null;
}

/** A marker, and the content of its popup. */
export interface MapMark {
  point: Point;
  mapIcon: string;
  image: string;
  header: string;
}

/** The marks for the pros' reports, then for the property. Any without a position is left out. */
export function marksOf(
  property: MappedProperty | null | undefined,
  timelines: readonly ActivityTimeline[] | null | undefined,
): MapMark[] {
  const moments = (timelines ?? [])
    .flatMap((timeline) => timeline.activity_timeline_items ?? [])
    .filter(({ type }) => type === 'cleaning_update')
    .map(({ data }) => {
      const image = getMomentImage(data.data?.type);
      return { point: pointOf(data), mapIcon: image, image, header: data.text };
    });
  const home = {
    point: pointOf(property ?? {}),
    mapIcon: 'assets/img/map-home-blue.svg',
    image: 'assets/img/house.svg',
    header: property?.address_name || property?.address1 || '',
  };
  return [...moments, home].filter((mark): mark is MapMark => mark.point !== null);
}

function pointOf({ longitude, latitude }: MappedProperty): Point | null {
  const point: Point = [parseFloat(String(longitude)), parseFloat(String(latitude))];
  return Number.isFinite(point[0]) && Math.abs(point[1]) <= 90 ? point : null;
}

/** The map centre that brings the popup above a marker into sight. */
export function northOf([longitude, latitude]: Point, zoom: number): Point {
  const degrees = zoom < 0 ? 200 / (5 * zoom) : 50 / 2 ** zoom;
  return [longitude, Math.max(-90, Math.min(90, latitude + degrees))];
}
