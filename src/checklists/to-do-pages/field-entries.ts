import { signal } from '@angular/core';
import { type AbstractControl, FormArray, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';
import type { ToDoOption } from '~/models/job-to-do-room';
import type { TaskCategoryOption, ToDoOptionBody } from '~/models/to-do-card';
import { titleControl } from '../settings/title-control';
import { FIELD_TYPES, countField, isItemCount, leastChoices } from '../to-do-fields';
import { type EditedField, fieldBodies, fieldsOnto } from '../to-dos/editing/field-rules';
import { type FieldForm, fieldForm } from '../to-dos/editing/to-do-draft';

export const LONGEST_LABEL = 40;

export const hasLabelLimit = (type: string): boolean =>
  type === FIELD_TYPES.text || type === FIELD_TYPES.count;

const FILLED = [Validators.required, CustomValidators.notBlank];
// Refuses commas: they separate the choices in the text that is sent.
const withoutComma = ({ value }: AbstractControl<string>) => (value.includes(',') ? { comma: true } : null);

/**
 * The custom fields of a to-do while a page edits them. Fields that the page does not show keep their places, and are
 * sent back unchanged.
 */
export class FieldEntries {
  /** Put this into the page's form. Hidden fields and choices are disabled, so they are not validated. */
  readonly form = new FormArray<FieldForm>([]);
  readonly shown = signal<readonly FieldForm[]>([]);
  readonly isOpen = signal(false);

  /** The fields when the person began to edit. */
  private known: EditedField[] = [];

  /** Shows the stored fields of the types that the page can edit, unless the person has changed something. */
  fill(options: readonly ToDoOption[], types: readonly TaskCategoryOption[]): void {
    if (this.form.dirty) return;
    this.form.clear();
    for (const option of options) {
      const entry = checked(fieldForm(option));
      if (!types.some(({ name }) => name === option.name)) entry.disable();
      this.form.push(entry);
    }
    this.known = this.form.controls.map((entry) => entry.getRawValue());
    this.shown.set(this.form.controls.filter(({ enabled }) => enabled));
    this.isOpen.set(options.length > 0);
  }

  addCustomField(): FieldForm {
    const entry = checked(fieldForm());
    this.form.push(entry);
    this.changed();
    return entry;
  }

  addCustomCountField(itemName: string): void {
    const { type, label } = countField(`${itemName}s`);
    this.addCustomField().patchValue({ type, label });
  }

  /** Renames the fields that `addCustomCountField` has made, after another item was chosen. */
  nameCounts(itemName: string): void {
    const { label } = countField(`${itemName}s`);
    for (const entry of this.counts().filter((count) => isItemCount(count.getRawValue()))) {
      entry.patchValue({ label });
      this.form.markAsDirty();
    }
  }

  removeField(entry: FieldForm): void {
    this.form.removeAt(this.form.controls.indexOf(entry));
    this.changed();
  }

  counts(): FieldForm[] {
    return this.form.controls.filter(({ controls }) => controls.type.value === FIELD_TYPES.count);
  }

  /** Shows the choices if the new type has any, and empties a label that is too long for it. */
  selectFieldType(entry: FieldForm): void {
    const { type, label } = entry.controls;
    showChoices(entry);
    if (hasLabelLimit(type.value) && label.value.length > LONGEST_LABEL) label.setValue('');
  }

  addOption({ controls }: FieldForm): void {
    const choice = titleControl();
    choice.addValidators(withoutComma);
    controls.choices.push(choice);
    this.form.markAsDirty();
  }

  removeOption({ controls }: FieldForm, position: number): void {
    controls.choices.removeAt(position);
    this.form.markAsDirty();
  }

  /** The bodies of all fields to keep: the `stored` ones with the changes made here, without the type `dropped`. */
  bodies(
    catalogue: readonly TaskCategoryOption[],
    stored: readonly ToDoOption[] = [],
    dropped?: string,
  ): ToDoOptionBody[] {
    const own = this.form.controls.map((entry) => entry.getRawValue());
    const fields = fieldsOnto(stored, this.known, own).filter(({ type }) => type !== dropped);
    return fieldBodies(fields, catalogue);
  }

  private changed(): void {
    this.form.markAsDirty();
    this.shown.set(this.form.controls.filter(({ enabled }) => enabled));
    this.isOpen.set(this.shown().length > 0);
  }
}

function checked(entry: FieldForm): FieldForm {
  const { type, label, choices } = entry.controls;
  type.setValidators(Validators.required);
  label.setValidators(FILLED);
  for (const choice of choices.controls) choice.setValidators([...FILLED, withoutComma]);
  entry.setValidators(() => (choices.length < leastChoices(type.value) ? { tooFewChoices: true } : null));
  type.updateValueAndValidity();
  label.updateValueAndValidity();
  showChoices(entry);
  return entry;
}

/** Choices are disabled, not removed: the person may choose the old type again. */
function showChoices({ controls: { type, choices } }: FieldForm): void {
  if (leastChoices(type.value)) choices.enable();
  else choices.disable();
}
