/*
 * Converts between a property's id and its cells on a sheet, and refuses ids that the session
 * doesn't have.
 */
import { addresses, propertyName } from '../records/address.ts';
import type { Session } from '../session.ts';
import { refuse, type Row } from './sheet.ts';

/** Imports read only the id. The name is for people. */
export function propertyCells(session: Session): (id: number) => { property_id: number; property?: string } {
  const names = new Map(session.list(addresses).map((property) => [property.id, propertyName(property)]));
  return (id) => ({ property_id: id, property: names.get(id) ?? '' });
}

/**
 * An empty cell reads as 0 and other text as NaN, so neither passes as a property.
 */
export function propertyOf(session: Session, row: Row<'property_id'>): number {
  const id = Number(row.cells.property_id);
  return session.properties.has(id) ? id : refuse(row, 'This property does not exist.');
}
