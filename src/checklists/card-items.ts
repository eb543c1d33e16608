import { translate } from '~/core/translation/translation-service';
import type { PhotoNote } from '~/models/photo-note';
import type { TextNote, ToDo, ToDoCard } from '~/models/to-do-card';

/** A to-do, text or photo of a card. Items of different types may have the same id. */
export type CardItem =
  | { type: 'task'; id: number; record: ToDo }
  | { type: 'note'; id: number; record: TextNote }
  | { type: 'photo'; id: number; record: PhotoNote };

export type ItemRef = Pick<CardItem, 'type' | 'id'>;

/** A card's items in their order. At the same place, to-dos come before texts, and texts before photos. */
export function itemsOf({ tasks, notes, photos }: Pick<ToDoCard, 'tasks' | 'notes' | 'photos'>): CardItem[] {
  const items: CardItem[] = [
    ...tasks.map((record) => ({ type: 'task' as const, id: record.id, record })),
    ...notes.map((record) => ({ type: 'note' as const, id: record.id, record })),
    ...photos.map((record) => ({ type: 'photo' as const, id: record.id, record })),
  ];
  return items.sort((a, b) => (a.record.order ?? 0) - (b.record.order ?? 0));
}

/** Whether the to-do only stands for a video of the remote inspection, and is not listed. */
export const isVideoToDo = ({ task_type }: Pick<ToDo, 'task_type'>): boolean =>
  !!task_type?.includes('video');

export const hasToDos = (cards: readonly ToDoCard[]): boolean => cards.some(({ tasks }) => tasks.length);

export const captionOf = (photo: PhotoNote): string => photo.photo_note_caption ?? photo.caption ?? '';

export function titleOf({ type, record }: CardItem): string {
  if (type === 'task') return record.title;
  return (type === 'note' ? record.body : captionOf(record)) || translate('Photo');
}

/** For the `[style]` of a to-do's title. */
export const important = (isImportant: boolean | null | undefined): Record<string, string> | null =>
  isImportant ? { background: 'rgba(254, 205, 78, 0.2)', padding: '2px' } : null;
