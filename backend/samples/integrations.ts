import { addresses } from '../records/address.ts';
import { customFieldKind } from '../records/custom-field.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties } from './properties.ts';

export const sampleCustomFields = new Sample(({ store, need }) => {
  const { account_id } = need(sampleAccounts).rental;
  const field = store.create(customFieldKind, account_id, {
    field_key: 'trash_day',
    field_name: 'Trash day',
    field_type: 'string',
    is_visible_to_homekeeper: true,
    default_value: null,
    model_type: 'Address',
    type: 'UserCustomField',
  });
  for (const [field_key, field_name] of [
    ['work_order', 'Work order'],
    ['guest_name', 'Next guest'],
  ] as const) {
    store.create(customFieldKind, account_id, {
      field_key,
      field_name,
      field_type: 'string',
      is_visible_to_homekeeper: true,
      default_value: null,
      model_type: 'Booking',
      type: 'UserCustomField',
    });
  }
  for (const [index, { id }] of Object.values(need(sampleProperties).rental).entries()) {
    store.update(addresses, account_id, id, {
      custom_fields: { [field.field_key]: ['Monday', 'Wednesday', 'Friday'][index % 3] ?? null },
    });
  }
});
