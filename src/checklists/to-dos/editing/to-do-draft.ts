import { computed, signal } from '@angular/core';
import { FormArray, FormControl, FormGroup } from '@angular/forms';
import { Steps } from '~/core/data/steps';
import type { ToDoOption } from '~/models/job-to-do-room';
import type { CountedItem, ToDo } from '~/models/to-do-card';
import { countField, fieldOf, isItemCount } from '../../to-do-fields';
import type { EditorDraft } from './drafts';
import { type EditedField, fieldsProblem, isBlankField } from './field-rules';
import type { NewPhotos } from './new-photos';

/** A to-do as the editor would save it. */
export interface ToDoEntry {
  title: string;
  note: string;
  isImportant: boolean;
  fields: EditedField[];
  item: Pick<CountedItem, 'name' | 'genome_category_id'> | null;
}

export const control = <T>(value: T) => new FormControl<T>(value, { nonNullable: true });

export function fieldForm(stored: ToDoOption | null = null) {
  const field = stored ? fieldOf(stored) : { type: '', label: '', required: true, choices: [] };
  return new FormGroup({
    type: control(field.type),
    label: control(field.label),
    required: control(field.required),
    choices: new FormArray(field.choices.map((choice) => control(choice))),
    stored: control(stored),
  });
}

export type FieldForm = ReturnType<typeof fieldForm>;

export const isSame = (one: unknown, other: unknown): boolean =>
  JSON.stringify(one) === JSON.stringify(other);

function storedEntry({ title, note, is_important, options, room_object: item }: ToDo): ToDoEntry {
  return {
    title: title.trim(),
    note: note ?? '',
    isImportant: !!is_important,
    fields: (options ?? []).map((option) => fieldForm(option).getRawValue()),
    item: item ? { name: item.name.trim(), genome_category_id: item.genome_category_id ?? null } : null,
  };
}

/** A to-do while a person writes it: a new one, or a stored one after `fill`. */
export class ToDoDraft implements EditorDraft {
  readonly form = new FormGroup({
    title: control(''),
    note: control(''),
    isImportant: control(false),
    fields: new FormArray<FieldForm>([]),
    countsItem: control(false),
    itemName: control(''),
    itemCategory: control<number | null>(null),
  });
  readonly value = signal(this.form.getRawValue());

  /** Null until a new to-do has been stored. */
  readonly id = signal<number | null>(null);
  /** Whether the editor is open. Saving closes a stored to-do's editor at once, and a failure opens it again. */
  readonly isOpen = signal(true);
  private readonly writes = signal(0);
  readonly isSaving = computed(() => this.writes() > 0);
  wantsFocus = false;

  /** Stores a new to-do only once, also if an answer is lost. */
  readonly creation = new Steps();

  /** The stored to-do, as far as we know. */
  saved = this.entry();
  /** Counts the writes of the star. Only a failure of the last one changes the star back. */
  starWrites = 0;
  /** Whether "Save" was pressed again while a new to-do was being saved. */
  isAskedAgain = false;

  constructor(
    readonly cardId: number,
    readonly kind: 'new' | 'stored',
    readonly photos: NewPhotos,
  ) {
    this.form.valueChanges.subscribe(() => this.value.set(this.form.getRawValue()));
  }

  /** Shows the stored to-do, but keeps what the person has changed. */
  fill(toDo: ToDo): void {
    if (this.isSaving()) return;
    const [entered, known, stored] = [this.entry(), this.saved, storedEntry(toDo)];
    const isNews = (part: keyof ToDoEntry) =>
      isSame(entered[part], known[part]) && !isSame(stored[part], known[part]);
    const { title, note, isImportant, fields } = this.form.controls;
    if (isNews('title')) title.setValue(stored.title);
    if (isNews('note')) note.setValue(stored.note);
    if (isNews('isImportant')) isImportant.setValue(stored.isImportant);
    if (isNews('item')) this.showItem(stored.item);
    if (isNews('fields')) {
      fields.clear();
      for (const option of toDo.options ?? []) fields.push(fieldForm(option));
    }
    this.id.set(toDo.id);
    // While the person changes fields, keeps the stored fields from before: a save compares with them to find the
    // changes.
    const isWriting = !isSame(entered.fields, known.fields);
    this.saved = isWriting ? { ...stored, fields: known.fields } : stored;
  }

  showItem(item: ToDoEntry['item']): void {
    this.form.patchValue({
      countsItem: !!item,
      itemName: item?.name ?? '',
      itemCategory: item?.genome_category_id ?? null,
    });
  }

  /** Names the count field after the item, if the item has changed. */
  nameCounts(): void {
    const { item } = this.entry();
    if (!item || item.name === this.saved.item?.name) return;
    for (const { controls } of this.counts()) controls.label.setValue(countField(item.name).label);
  }

  /** Removes and returns the count field, which only a counted item needs. */
  removeCounts(): FieldForm[] {
    const { fields } = this.form.controls;
    const counts = this.counts();
    for (const count of counts) fields.removeAt(fields.controls.indexOf(count));
    return counts;
  }

  entry(): ToDoEntry {
    const { title, note, isImportant, fields, countsItem, itemName, itemCategory } = this.value();
    const name = countsItem ? itemName.trim() : '';
    return {
      title: title.trim(),
      note,
      isImportant,
      fields: fields.filter((field) => !isBlankField(field)),
      item: name ? { name, genome_category_id: itemCategory } : null,
    };
  }

  /** Why the to-do cannot be saved; null if it can. */
  problem(): string | null {
    const { title, fields } = this.entry();
    if (this.kind === 'new') {
      return title
        ? fieldsProblem(fields, 'Please fill out the "What should pro do?" field for all custom fields')
        : 'Please enter what needs to be done';
    }
    return title
      ? fieldsProblem(fields, 'Please enter a label for the custom field')
      : 'Title cannot be empty';
  }

  isChanged(): boolean {
    return this.isUnsavedEntry(this.entry());
  }

  isUnsavedEntry(entry: ToDoEntry): boolean {
    // An emptied item name is not a change: the stored item stays.
    return !isSame({ ...entry, item: entry.item ?? this.saved.item }, this.saved);
  }

  isUnsaved(): boolean {
    return this.isChanged() || this.photos.isUnsaved();
  }

  words(): string {
    const { title, note, fields } = this.value();
    return [title, note, ...fields.flatMap(({ label, choices }) => [label, ...choices]), this.photos.words()]
      .filter(Boolean)
      .join('\n');
  }

  private counts(): FieldForm[] {
    return this.form.controls.fields.controls.filter((field) => isItemCount(field.getRawValue()));
  }

  async whileSaving<T>(work: Promise<T>): Promise<T> {
    this.writes.update((count) => count + 1);
    try {
      return await work;
    } finally {
      this.writes.update((count) => count - 1);
    }
  }
}
