import { addresses } from '../records/address.ts';
import { customFieldKind } from '../records/custom-field.ts';
import type { Store } from '../store.ts';
import type { SampleAccounts } from './account.ts';

export function addIntegrations(store: Store, { rental: { account_id } }: SampleAccounts): void {
  const field = store.create(customFieldKind, account_id, {
    field_key: 'trash_day',
    field_name: 'Trash day',
    field_type: 'string',
    is_visible_to_homekeeper: true,
    default_value: null,
    model_type: 'Address',
    type: 'UserCustomField',
  });
  for (const [index, { id }] of store.list(addresses, account_id).entries()) {
    store.update(addresses, account_id, id, {
      custom_fields: { [field.field_key]: ['Monday', 'Wednesday', 'Friday'][index % 3] ?? null },
    });
  }
}
