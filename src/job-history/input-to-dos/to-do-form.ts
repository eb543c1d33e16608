import { signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import {
  choicesOf,
  photosOf,
  shownMark,
  tickedChoices,
  valueOf,
  valueText,
} from '~/checklists/shared/job-to-dos';
import type { JobToDo, ToDoOption } from '~/models/job-to-do-room';
import type { PickedMedia } from '~/ui-kit/elements/file-upload/picked-media';

// Not translated: the kinds of fields, by the back end's names.
const KINDS: Record<string, 'text' | 'choice' | 'number' | 'boxes' | undefined> = {
  'Text Area': 'text',
  Count: 'text',
  Select: 'choice',
  'Take Inventory': 'number',
  'Checkbox(es)': 'boxes',
};

/** A field of a to-do, filled with its stored answer. */
export class AnswerField {
  readonly kind;
  readonly text;
  readonly choices;
  readonly boxes;
  /** Stored photos by their address, new ones as data URLs. */
  readonly photos;
  readonly isChanged: () => boolean;

  constructor(readonly option: ToDoOption) {
    // Not translated: a kind of field.
    this.kind = option.name.includes('Take Photo') ? ('photos' as const) : KINDS[option.name];
    this.text = new FormControl<string | number | null>(valueText(option));
    this.choices = choicesOf(option).map((choice) => ({ value: choice, viewValue: choice, isName: true }));
    // A stored answer that is no longer a choice keeps a box of its own.
    const ticked = tickedChoices(option).filter(Boolean);
    this.boxes = [...new Set([...choicesOf(option), ...ticked])].map((label) => ({
      label,
      isTicked: signal(ticked.includes(label)),
    }));
    const photos = photosOf(option.customer_value ? { ...option, value: null } : option);
    const stored: readonly PickedMedia[] = photos.map((url) => ({ url, mediaType: 'photo' }));
    this.photos = signal(stored);
    this.isChanged = () =>
      this.text.dirty ||
      this.photos() !== stored ||
      this.boxes.some(({ label, isTicked }) => isTicked() !== ticked.includes(label));
  }

  /** The answer as it is sent. `upload` stores a new photo and returns its address. */
  async value(upload: (photo: PickedMedia, position: number) => Promise<string>): Promise<string | string[]> {
    switch (this.kind) {
      case undefined:
        return valueOf(this.option);
      case 'boxes':
        return this.boxes.flatMap(({ label, isTicked }) => (isTicked() ? [label] : [])).join(', ');
      case 'photos':
        if (!this.photos().length && !valueOf(this.option)) return '';
        return Promise.all(
          this.photos().map(async (photo, position) =>
            photo.url?.startsWith('data:') ? upload(photo, position) : (photo.url ?? ''),
          ),
        );
      default:
        return String(this.text.value ?? '');
    }
  }
}

type ToDoForm = ReturnType<typeof toDoForm>;

export function toDoForm(toDo: JobToDo) {
  return {
    toDo,
    performance: new FormControl(shownMark(toDo)),
    fields: (toDo.options ?? []).map((option) => new AnswerField(option)),
  };
}

/**
 * All answers of a to-do, since they are sent together: changed ones as entered, the others as they are stored `now`.
 */
export function newestAnswers({ toDo, performance, fields }: ToDoForm, now: ToDoForm | undefined) {
  const stored = new Map(now?.fields.map((field) => [field.option.id, field]));
  return {
    toDo,
    performance: performance.dirty ? performance : (now?.performance ?? performance),
    fields: fields.map((field) => (field.isChanged() ? field : (stored.get(field.option.id) ?? field))),
  };
}
