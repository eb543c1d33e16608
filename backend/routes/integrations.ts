/*
 * Manages an account's custom fields and keeps the values saved in its records in step with them.
 * Records hold these values under the field's key, not its name or id. So changing a field's type
 * converts the saved values, and deleting a field removes them, both through `changeValues`. Each
 * runs in one transaction with the change to the field itself.
 */
import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import type { CustomField as ShownField } from '../../src/integrations/shared/custom-field.ts';
import { checkedValue, inType } from '../custom-values.ts';
import { body, fail, text, type App, requiredName } from '../http.ts';
import { addresses } from '../records/address.ts';
import { bookings } from '../records/booking.ts';
import {
  customFieldKind,
  recordsWithCustomFields,
  type CustomField,
  type CustomValues,
} from '../records/custom-field.ts';
import { issueReports } from '../records/issue-report.ts';
import { items } from '../records/item.ts';
import { reservations } from '../records/reservation.ts';
import { find, resource } from '../resource.ts';
import { signedInAsAdmin, type Session } from '../session.ts';
import { merge, type Kind } from '../store.ts';

const path = '/api/v1/customer/custom-fields';
const one = `${path}/:id{[0-9]+}`;

const fields = z.object({
  field_name: requiredName('Please enter a name.'),
  field_type: z.enum(['string', 'integer', 'boolean'], 'Please choose a type.'),
  is_visible_to_homekeeper: z.boolean('Please choose who may see the field.'),
  default_value: z.union([text, z.number(), z.boolean()]).nullish(),
  model_type: z.enum(recordsWithCustomFields, 'Please choose where the field belongs.'),
});

export default function (app: App): void {
  resource(app, path, {
    kind: customFieldKind,
    view: (field): ShownField => field,
    parameters: ['model_type'],
  });

  app.post(path, async (c) => {
    const { store, account } = signedInAsAdmin(c);
    const input = await body(c, fields);
    // The default has to fit the chosen type. The key is random and not part of the accepted
    // input, so renaming a field later leaves its saved values attached.
    const field = store.create(customFieldKind, account.id, {
      ...input,
      default_value: checkedValue(input, input.default_value),
      field_key: `field_${randomUUID().slice(0, 8)}`,
      type: 'UserCustomField',
    });
    return c.json(field);
  });

  app.put(one, async (c) => {
    const session = signedInAsAdmin(c);
    const { store, account } = session;
    const input = await body(c, fields.partial());
    const before = find(session, customFieldKind, c.req.param('id'));
    // Checks the merged field, not just the input: if a request changes the type alone, the
    // existing default must still fit. `before` has to keep its old type for the comparison below.
    const field = merge<CustomField>(before, input);
    field.default_value = checkedValue(field, field.default_value);
    return store.transaction(() => {
      // If one saved value doesn't fit the new type, the values already converted are rolled back
      // and the field stays as it was.
      if (field.field_type !== before.field_type) convertValues(session, field);
      return c.json(store.update(customFieldKind, account.id, before.id, field));
    });
  });

  app.delete(one, (c) => {
    const session = signedInAsAdmin(c);
    const { id, field_key } = find(session, customFieldKind, c.req.param('id'));
    session.store.transaction(() => {
      // Rebuilds each set of values without this key and keeps the others.
      changeValues(session, field_key, (values) =>
        Object.fromEntries(Object.entries(values).filter(([key]) => key !== field_key)),
      );
      session.store.remove(customFieldKind, session.account.id, id);
    });
    return c.body(null, 204);
  });
}

function convertValues(session: Session, { field_key: key, field_type }: CustomField): void {
  changeValues(session, key, (values) => {
    const value = inType(field_type, values[key]);
    // Undefined means that the value has no form in the new type. The message quotes it, so that
    // the customer can find and correct it.
    if (value === undefined) fail(422, `The saved value "${values[key]}" does not fit this field type.`);
    return { ...values, [key]: value };
  });
}

// Records of all kinds, because the field may have belonged to another kind before.
const holders = [addresses, reservations, bookings, issueReports, items] as Kind<{
  custom_fields: CustomValues;
}>[];

/**
 * Applies `change` to the values of each record in the account that holds the key. It reads the
 * store directly, not through the session's own lists.
 */
function changeValues(
  { store, account }: Session,
  key: string,
  change: (values: CustomValues) => CustomValues,
): void {
  for (const kind of holders) {
    for (const { id, custom_fields } of store.list(kind, account.id)) {
      // Tests for the key, not the value, so a saved false, 0 or empty text is changed too.
      // Records without the key are not written.
      if (key in custom_fields) store.update(kind, account.id, id, { custom_fields: change(custom_fields) });
    }
  }
}
