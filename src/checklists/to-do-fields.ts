import type { ToDoOption } from '~/models/job-to-do-room';
import type { TaskCategoryOption, ToDoOptionBody } from '~/models/to-do-card';
import { choicesOf } from './shared/job-to-dos';

/** A custom field of a to-do while a person edits it. */
export interface ToDoField {
  /** The name of the field's type. */
  type: string;
  label: string;
  required: boolean;
  /** No choice may hold a comma: they are sent as one text. */
  choices: string[];
}

// Not translated: the back end knows the types by these names.
export const FIELD_TYPES = {
  count: 'Take Inventory',
  select: 'Select',
  checkboxes: 'Checkbox(es)',
  text: 'Text Area',
  photo: 'Take Photo',
  photos: 'Take Photos',
} as const;

// Not translated: names of types.
const NEVER_OFFERED = ['Vacuum', 'Mop'];

const ICONS = new Map<string, string>([
  [FIELD_TYPES.count, 'assets/img/count.svg'],
  [FIELD_TYPES.select, 'assets/img/radio-button.svg'],
  [FIELD_TYPES.text, 'assets/img/text-area.svg'],
  [FIELD_TYPES.checkboxes, 'assets/img/checkbox.svg'],
  [FIELD_TYPES.photo, 'assets/img/take-photo.svg'],
  [FIELD_TYPES.photos, 'assets/img/take-photo.svg'],
]);

export const getCustomFieldIcon = (type: string): string | null => ICONS.get(type) ?? null;

/** The types that a person may choose, including the count. */
export const offeredTypes = (catalogue: readonly TaskCategoryOption[]): TaskCategoryOption[] =>
  catalogue.filter(({ name }) => !NEVER_OFFERED.includes(name));

/** How many choices a field of this type needs; 0 for a type without choices. */
export const leastChoices = (type: string): number =>
  type === FIELD_TYPES.select ? 2 : type === FIELD_TYPES.checkboxes ? 1 : 0;

export const fieldOf = (option: ToDoOption): ToDoField => ({
  type: option.name,
  label: option.notes ?? '',
  required: option.required !== false,
  choices: choicesOf(option).filter(Boolean),
});

// Not translated: the label is stored, and the pro reads it.
const COUNT_LABEL = 'Count # of ';

/** The field in which the pro counts the to-do's item. */
export const countField = (itemName: string): ToDoField => ({
  type: FIELD_TYPES.count,
  label: `${COUNT_LABEL}${itemName}`,
  required: true,
  choices: [],
});

/** Whether `countField` has made this field. */
export const isItemCount = ({ type, label }: Pick<ToDoField, 'type' | 'label'>): boolean =>
  type === FIELD_TYPES.count && label.startsWith(COUNT_LABEL);

/** The body for an edited field. Choices left over from another type are not sent. */
export const fieldBody = (field: ToDoField, catalogue: readonly TaskCategoryOption[]): ToDoOptionBody =>
  bodyOf({ ...field, choices: leastChoices(field.type) ? field.choices : [] }, catalogue);

/** The body that sends a stored field back unchanged, whatever its type. */
export const storedFieldBody = (
  option: ToDoOption,
  catalogue: readonly TaskCategoryOption[],
): ToDoOptionBody => bodyOf(fieldOf(option), catalogue);

function bodyOf(
  { type, label, required, choices }: ToDoField,
  catalogue: readonly TaskCategoryOption[],
): ToDoOptionBody {
  return {
    id: catalogue.find(({ name }) => name === type)?.id ?? null,
    notes: label,
    required,
    ...(choices.length > 0 && { allowed_values: choices.join(', ') }),
  };
}
