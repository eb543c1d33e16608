/*
 * Names the kinds of upsell and reads from the labelled numbers in an upsell's text which property
 * and reservation it is for.
 */
import { fail } from '../http.ts';
import { reservations } from '../records/reservation.ts';
import type { Session } from '../session.ts';

export const upsellNames = {
  early_checkin: 'Early Check-In',
  late_checkout: 'Late Check-Out',
  midstay_cleaning: 'Midstay Cleaning',
};
export type UpsellKind = keyof typeof upsellNames;

export const upsellTypes = Object.keys(upsellNames).map((key) => `upsell.${key}`);

/**
 * Gives 12 for "reservation: 12", and 0 if the label or its digits are missing.
 */
const idAfter = (label: string, body: string) =>
  Number(new RegExp(`${label}:\\s*(\\d+)`).exec(body)?.[1] ?? 0);

export const namesSameStay = (title: string, other: string): boolean =>
  ['property', 'reservation'].every((label) => idAfter(label, title) === idAfter(label, other));

/** The property that an upsell's text names. The call fails unless the reservation is at this property. */
export function propertyOfUpsell(session: Session, body: string): number {
  const stay = session.get(reservations, idAfter('reservation', body));
  // An undefined stay fails here too, as undefined equals no number.
  if (stay?.address_id !== idAfter('property', body)) fail(422, 'This reservation is not at this property.');
  return stay.address_id;
}
