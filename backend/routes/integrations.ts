import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { text, type App } from '../http.ts';
import { customFieldKind, recordsWithCustomFields } from '../records/custom-field.ts';
import { resource } from '../resource.ts';

export default function (app: App): void {
  resource(app, '/api/v1/customer/custom-fields', {
    kind: customFieldKind,
    fields: z.object({
      field_name: text.min(1, 'Please enter a name.'),
      field_type: z.enum(['string', 'integer', 'boolean'], 'Please choose a type.'),
      is_visible_to_homekeeper: z.boolean(),
      default_value: z.union([text, z.number(), z.boolean()]).nullish(),
      model_type: z.enum(recordsWithCustomFields, 'Please choose where the field belongs.'),
    }),
    create: (input) => ({
      ...input,
      field_key: `field_${randomUUID().slice(0, 8)}`,
      type: 'UserCustomField',
    }),
    parameters: ['model_type'],
    writers: ['owner', 'admin'],
  });
}
