import type { CustomField, CustomFieldModel } from '~/integrations/shared/custom-field';
import type { CustomFieldRecord } from './custom-field-choices';

/**
 * A record's values as text, under the names of their fields. Empty values are ''; for an item, so are zero and "no".
 * If a field is gone, its value stands under the field's key, but reservations leave it out.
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
