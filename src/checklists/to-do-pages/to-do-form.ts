import { inject } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { translate } from '~/core/translation/translation-service';
import type { SelectItem } from '~/models/select-item';
import type { ToDo, ToDoBody } from '~/models/to-do-card';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import type { CardOfPage } from '../cards/card-of-page';
import { titleControl } from '../settings/title-control';
import { ToDosProvider } from '../shared/to-dos-provider';
import type { FieldEntries } from './field-entries';

/** The controls shared by the pages that add and edit a to-do. */
export const toDoControls = (fields: FieldEntries, minutes: number | null) => ({
  title: titleControl(),
  note: new FormControl('', { nonNullable: true }),
  time: new FormControl(minutes, { nonNullable: true, validators: Validators.required }),
  important: new FormControl(false, { nonNullable: true }),
  fields: fields.form,
});

/** The values of `toDoControls` for a stored to-do. */
export const shownValues = ({ title, note, estimated_time, is_important }: ToDo) => ({
  title,
  note: note ?? '',
  time: estimated_time || null,
  important: !!is_important,
});

/** The body for valid values of `toDoControls`. Missing values are not sent. */
export const sentValues = ({
  title,
  note,
  time,
  important,
}: Partial<ReturnType<typeof shownValues>>): Partial<ToDoBody> => ({
  ...(title !== undefined && { title: title.trim() }),
  ...(note !== undefined && { note }),
  ...(time !== undefined && { estimated_time: Number(time) }),
  ...(important !== undefined && { is_important: important }),
});

export const estimatedTimes = (): SelectItem<number>[] =>
  Array.from({ length: 31 }, (_, index) => ({
    value: index + 1,
    viewValue: translate(index ? '{n} minutes' : '1 minute', { n: index + 1 }),
  }));

/** The action of "Delete To-Do". Call this where `inject()` works. `onFailure` gets the message of a failure. */
export function toDoDeletion(page: CardOfPage, onFailure: (message: string) => void): () => Promise<void> {
  const confirmService = inject(ConfirmService);
  const toDos = inject(ToDosProvider);
  return async () => {
    const isDeleted = await confirmService.confirm({
      title: 'Delete To-Do?',
      body: 'You will not be able to undo this action.',
      backText: 'Go Back',
      confirmText: 'Delete To-Do',
      isDestructive: true,
      confirmAction: () => toDos.deleteToDo(page, page.toDoId),
      onFailure,
    });
    if (isDeleted) await page.returnToCard();
  };
}
