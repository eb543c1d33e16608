import { translate } from '~/core/translation/translation-service';
import type { ToDoOption } from '~/models/job-to-do-room';
import type { TaskCategoryOption, ToDoOptionBody } from '~/models/to-do-card';
import {
  type ToDoField,
  countField,
  fieldBody,
  fieldOf,
  isItemCount,
  leastChoices,
  storedFieldBody,
} from '../../to-do-fields';

/** A custom field in the editor, and as it was stored when the editor opened. */
export interface EditedField extends ToDoField {
  stored: ToDoOption | null;
}

export const isBlankField = ({ type, label, stored }: EditedField): boolean =>
  !stored && !type && !label.trim();

/** The stored field, if unchanged. Such a field is not checked, and is sent back as it came. */
function untouched({ stored, type, label, required, choices }: EditedField): ToDoOption | null {
  if (!stored) return null;
  const was = fieldOf(stored);
  const isSame = was.type === type && was.label === label && was.required === required;
  return isSame && JSON.stringify(was.choices) === JSON.stringify(choices) ? stored : null;
}

const filledChoices = ({ choices }: ToDoField): string[] =>
  choices.map((choice) => choice.trim()).filter(Boolean);

/** Why these fields cannot be saved; null if they can. */
export function fieldsProblem(fields: readonly EditedField[], withoutLabel: string): string | null {
  for (const field of fields) {
    if (isBlankField(field) || untouched(field)) continue;
    if (!field.type) return 'Please select a field type for the custom field';
    if (!field.label.trim()) return withoutLabel;
    const least = leastChoices(field.type);
    const choices = least ? filledChoices(field) : [];
    if (choices.length < least) {
      return least > 1
        ? translate('Please add at least {n} options for the custom field', { n: least })
        : 'Please add at least 1 option for the custom field';
    }
    if (choices.some((choice) => choice.includes(',')))
      return 'Please remove any commas from the option label.';
  }
  return null;
}

/** The fields for another item to count: the count field is named after it, or removed if `item` is null. */
export const fieldsCounting = (
  item: { name: string } | null,
  fields: readonly EditedField[],
): EditedField[] =>
  fields.flatMap((field) => {
    if (!isItemCount(field)) return field;
    return item ? { ...field, label: countField(item.name).label } : [];
  });

export function fieldBodies(
  fields: readonly EditedField[],
  catalogue: readonly TaskCategoryOption[],
): ToDoOptionBody[] {
  return fields.map((field) => {
    const stored = untouched(field);
    const body = stored
      ? storedFieldBody(stored, catalogue)
      : fieldBody({ ...field, label: field.label.trim(), choices: filledChoices(field) }, catalogue);
    return field.stored ? { allowed_values: '', ...body } : body;
  });
}

/** The field as it would be stored, for comparing. */
function contentOf(field: ToDoField): string {
  const { type, label, required } = field;
  return JSON.stringify([type, label.trim(), required, leastChoices(type) ? filledChoices(field) : []]);
}

/**
 * All fields to send, because a write replaces all of them: the `stored` ones with the person's changes from `known`
 * to `own`. Fields are compared by their content, because every write gives them new ids.
 */
export function fieldsOnto(
  stored: readonly ToDoOption[],
  known: readonly EditedField[],
  own: readonly EditedField[],
): EditedField[] {
  const isAmong = (fields: readonly EditedField[], field: EditedField) =>
    fields.some((other) => contentOf(other) === contentOf(field));
  const before = stored.map((option) => ({ ...fieldOf(option), stored: option }));
  // An earlier save may have stored the field, although its answer was lost or a later step failed.
  const isStored = (field: EditedField) => isAmong(before, field);
  const fields: EditedField[] = [...before];
  for (const was of known) {
    const now = own.find((field) =>
      was.stored ? field.stored?.id === was.stored.id : contentOf(field) === contentOf(was),
    );
    if (now && contentOf(now) === contentOf(was)) continue;
    const place = fields.findIndex((field) => contentOf(field) === contentOf(was));
    if (place >= 0) fields.splice(place, 1, ...(now ? [now] : []));
    else if (now && !isStored(now)) fields.push(now);
  }
  const added = own.filter((field) => !field.stored && !isAmong(known, field) && !isStored(field));
  return [...fields, ...added];
}
