import type { MapProperty } from './map-property';

export type Position = readonly [longitude: number, latitude: number];
export type PlacedProperty = MapProperty & { latitude: number; longitude: number };

export function isPlaced(property: MapProperty): property is PlacedProperty {
  return property.latitude !== null && property.longitude !== null;
}

export function positionOf({ longitude, latitude }: PlacedProperty): Position {
  return [longitude, latitude];
}

export function isSamePlace(a?: PlacedProperty, b?: PlacedProperty): boolean {
  return a?.id === b?.id && a?.longitude === b?.longitude && a?.latitude === b?.latitude;
}
