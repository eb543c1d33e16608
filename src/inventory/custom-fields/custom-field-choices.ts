/*
 * Holds the options that the pages of custom fields offer and look names up in: each pairs a
 * stored value with the label to show.
 */
import type { CustomFieldModel } from '~/integrations/shared/custom-field';
import type { CustomValues } from '~/models/custom-values';
import type { SelectItem } from '~/models/select-item';

/** What the pages of custom fields need of a property, reservation, job, task or item. */
export interface CustomFieldRecord {
  id: number;
  /**
   * Keyed by `field_key`; readers have to expect null and a missing object as well.
   */
  custom_fields?: CustomValues | null;
}

export const FIELD_TYPES: SelectItem<string>[] = [
  { value: 'string', viewValue: 'Text' },
  { value: 'integer', viewValue: 'Number' },
  { value: 'boolean', viewValue: 'Boolean' },
];

export const MODEL_TYPES: SelectItem<CustomFieldModel>[] = [
  { value: 'Address', viewValue: 'Property' },
  { value: 'GuestReservation', viewValue: 'Reservation' },
  { value: 'Booking', viewValue: 'Job' },
  { value: 'IssueReport', viewValue: 'Task' },
  { value: 'RoomObject', viewValue: 'Item' },
];
