import { fail } from './http.ts';
import { customFieldKind, type CustomField, type CustomValues } from './records/custom-field.ts';
import type { Session } from './session.ts';

type Model = CustomField['model_type'];
type Value = CustomValues[string];

const answers = new Map([
  ...['true', 'yes', '1'].map((word) => [word, true] as const),
  ...['false', 'no', '0'].map((word) => [word, false] as const),
]);

/** The value in the type of the field, or undefined if it doesn't fit. Forms send text for every type. */
export function inType(type: CustomField['field_type'], value: Value | undefined): Value | undefined {
  const text = String(value ?? '').trim();
  if (!text) return null;
  if (type === 'string') return String(value);
  if (type === 'boolean') return answers.get(text.toLowerCase());
  return /^-?\d{1,15}$/.test(text) ? Number(text) : undefined;
}

export function checkedValue(
  { field_name, field_type }: Pick<CustomField, 'field_name' | 'field_type'>,
  sent: Value | undefined,
): Value {
  const value = inType(field_type, sent);
  if (value !== undefined) return value;
  return fail(422, `"${field_name}" takes ${field_type === 'integer' ? 'a whole number' : 'true or false'}.`);
}

const fieldsOf = (session: Session, model: Model) =>
  session.list(customFieldKind).filter(({ model_type }) => model_type === model);

/** Shows every field of this kind of record, also fields without a value. */
export function showCustomValues(
  session: Session,
  model: Model,
  { custom_fields: own }: { custom_fields: CustomValues },
): CustomValues {
  const defined = Object.fromEntries(
    fieldsOf(session, model).map(({ field_key: key, default_value }) => [
      key,
      own[key] ?? default_value ?? null,
    ]),
  );
  return { ...defined, ...own, ...defined };
}

/** The values of a record after a change. Values that were not sent stay. */
export function mergeCustomValues(
  session: Session,
  model: Model,
  kept: CustomValues,
  sent: CustomValues | null | undefined,
): CustomValues {
  const fields = fieldsOf(session, model);
  const changed = Object.entries(sent ?? {}).flatMap(([key, given]): [string, Value][] => {
    const field = fields.find(({ field_key }) => field_key === key);
    if (!field) return [[key, given]];
    const value = checkedValue(field, given);
    // Doesn't store a default that a form has shown and sent back: the record goes on following the default.
    return (kept[key] ?? null) === null && value === field.default_value ? [] : [[key, value]];
  });
  return { ...kept, ...Object.fromEntries(changed) };
}
