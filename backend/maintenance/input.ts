import { z } from 'zod';
import { fail, id } from '../http.ts';
import { addresses } from '../records/address.ts';
import type { Session } from '../session.ts';

const noDate = 'Please enter a valid date.';

/** A day, or a moment with its time zone. */
export const dayOrMoment = z.union(
  [z.iso.date(noDate), z.iso.datetime({ offset: true, error: noDate })],
  noDate,
);

export const propertyId = z.union([id], 'Please select a property.');

export function checkProperty(session: Session, address_id: number | undefined): void {
  if (address_id && !session.get(addresses, address_id)) fail(422, 'This property does not exist any more.');
}
