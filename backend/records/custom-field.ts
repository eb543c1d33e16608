import { kind } from '../store.ts';

export const recordsWithCustomFields = [
  'Address',
  'GuestReservation',
  'Booking',
  'IssueReport',
  'RoomObject',
] as const;

/** The values of a record, by `field_key`. */
export type CustomValues = Record<string, string | number | boolean | null>;

/** A field that the account adds to one kind of record. */
export interface CustomField {
  field_key: string;
  field_name: string;
  field_type: 'string' | 'integer' | 'boolean';
  is_visible_to_homekeeper: boolean;
  default_value: string | number | boolean | null;
  model_type: (typeof recordsWithCustomFields)[number];
  type: 'UserCustomField';
}

export const customFieldKind = kind<CustomField>('custom-field');
