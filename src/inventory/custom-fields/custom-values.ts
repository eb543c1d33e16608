import type { CustomField, CustomFieldModel } from '~/integrations/shared/custom-field';
import type { CustomFieldRecord } from './custom-field-choices';

/**
 * A record's values as text, under the names of their fields; '' for an empty one, as which an item also counts zero
 * and "no". A value whose field is gone stands under its key, but is left out of a reservation.
 */
export function getCustomFields(
  model: CustomFieldModel,
  values: CustomFieldRecord['custom_fields'],
  definitions: readonly Pick<CustomField, 'field_key' | 'field_name'>[],
): { key: string; name: string; value: string }[] {
  return Object.entries(values ?? {}).flatMap(([key, value]) => {
    const name = definitions.find(({ field_key }) => field_key === key)?.field_name;
    if (name === undefined && model === 'GuestReservation') return [];
    return { key, name: name ?? key, value: model === 'RoomObject' && !value ? '' : String(value ?? '') };
  });
}
