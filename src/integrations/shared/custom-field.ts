/** The kinds of records that accounts can add fields to: properties, reservations, jobs, tasks and items. */
export type CustomFieldModel = 'Address' | 'GuestReservation' | 'Booking' | 'IssueReport' | 'RoomObject';

/** A field that the account has added to a kind of record. The records keep its value in `custom_fields`. */
export interface CustomField {
  id: number;
  /** The key of the field's value in `custom_fields`. */
  field_key: string;
  field_name: string;
  field_type: 'string' | 'integer' | 'boolean';
  is_visible_to_homekeeper: boolean;
  /** The value of records that have none of their own. */
  default_value: string | number | boolean | null;
  model_type: CustomFieldModel;
  /** The field's type in the mappings of a source. */
  type: 'UserCustomField';
}
