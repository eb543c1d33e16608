import { computed, inject } from '@angular/core';
import { missingRecord } from '~/core/http/api-error';
import type { ToDoCard } from '~/models/to-do-card';
import { type CardItem, captionOf } from '../../card-items';
import { ChecklistSaves } from '../../shared/checklist-saves';
import { type ListAt, ToDosProvider } from '../../shared/to-dos-provider';
import type { Draft } from './drafts';
import { PhotoEditing } from './photo-editing';
import { SectionEditing } from './section-editing';
import { TextEditing } from './text-editing';
import { ToDoDraft } from './to-do-draft';
import { ToDoEditing } from './to-do-editing';

/** All that is being written in one list, and what opening one editor means for the others. `KeptDrafts` holds it. */
export class ListEditing {
  private readonly lists = inject(ToDosProvider);
  private readonly saves = inject(ChecklistSaves);

  readonly sections: SectionEditing;
  readonly toDos: ToDoEditing;
  readonly texts: TextEditing;
  readonly photos: PhotoEditing;

  /** Items cannot be dragged then. */
  readonly hasOpenEditor = computed(
    () => this.toDos.hasOpenEditor() || this.texts.edited.all().length + this.photos.edited.all().length > 0,
  );

  constructor(readonly at: ListAt) {
    this.sections = new SectionEditing(at, (cardId) => this.dropDraftsOf(cardId));
    this.toDos = new ToDoEditing(at);
    this.texts = new TextEditing(at);
    this.photos = new PhotoEditing(at);
  }

  /** Others may have changed the item since it was read. */
  edit(cardId: number, item: CardItem): void {
    void this.lists.refreshCards(this.at.listId);
    if (item.type === 'task') return this.toDos.enterEditMode(cardId, item.record);
    this.toDos.leaveEditors();
    if (item.type === 'note') this.texts.enterTextEditMode(cardId, item.record);
    else this.photos.enterPhotoEditMode(cardId, item.record);
  }

  startAddTextItem(cardId: number): void {
    this.toDos.leaveEditors();
    this.toDos.added.dropUntouched();
    this.texts.startAddTextItem(cardId);
  }

  startAddPhotoItem(cardId: number): void {
    this.toDos.leaveEditors();
    void this.photos.startAddPhotoItem(cardId);
  }

  enterReorderMode(): void {
    this.toDos.leaveEditors();
    this.sections.isReordering.set(true);
  }

  /** The item is stored, but the panel that adds it is still open and stands for it. */
  isBeingAdded(cardId: number, { type, id }: CardItem): boolean {
    if (type === 'photo') return !!this.photos.added.get(cardId)?.holds(id);
    return (type === 'task' ? this.toDos : this.texts).added.get(cardId)?.id() === id;
  }

  /** The list comes on the screen, and what waits to be saved in sight. */
  enter(): void {
    const waiting = this.drafts().find(
      (draft) => draft.isUnsaved() && !(draft instanceof ToDoDraft && draft.isSaving()),
    );
    if (waiting) waiting.wantsFocus = true;
  }

  leave(): void {
    this.toDos.leaveEditors();
    this.sections.exitReorderMode();
    for (const kind of [this.toDos, this.texts, this.photos]) kind.added.dropUntouched();
    for (const kind of [this.texts, this.photos]) kind.edited.dropUntouched();
  }

  /** The editors take up what others have changed, and end with the section or item that others have deleted. */
  follow(cards: readonly ToDoCard[]): void {
    const idsOn = (shelf: 'tasks' | 'notes') => cards.flatMap((card) => card[shelf].map(({ id }) => id));
    const [toDoIds, noteIds] = [idsOn('tasks'), idsOn('notes')];
    for (const draft of this.toDos.edited.all()) {
      if (!toDoIds.includes(Number(draft.id()))) this.toDos.offerAsNew(draft);
    }
    for (const draft of this.texts.edited.all()) {
      if (!noteIds.includes(Number(draft.id()))) this.texts.offerAsNew(draft);
    }

    const count = this.drafts().length;
    const shelves = [
      [this.toDos, 'tasks'],
      [this.texts, 'notes'],
      [this.photos, 'photos'],
    ] as const;
    for (const [{ added, edited }, shelf] of shelves) {
      added.dropWhere((_, cardId) => !cards.some(({ id }) => id === cardId));
      edited.dropWhere((_, itemId) => !cards.some((card) => card[shelf].some(({ id }) => id === itemId)));
    }
    if (this.drafts().length < count) this.saves.complain(missingRecord().message);

    for (const { tasks, notes, photos } of cards) {
      for (const toDo of tasks) this.toDos.edited.get(toDo.id)?.fill(toDo);
      for (const { id, body } of notes) this.texts.edited.get(id)?.fill(body);
      for (const photo of photos) this.photos.edited.get(photo.id)?.fill(captionOf(photo));
    }
  }

  isUnsaved(): boolean {
    return this.sections.isUnsaved() || this.drafts().some((draft) => draft.isUnsaved());
  }

  private dropDraftsOf(deletedId: number): void {
    for (const { added, edited } of [this.toDos, this.texts, this.photos]) {
      for (const drafts of [added, edited]) drafts.dropWhere(({ cardId }) => cardId === deletedId);
    }
  }

  private drafts(): Draft[] {
    return [this.toDos, this.texts, this.photos].flatMap(({ added, edited }) => [
      ...added.all(),
      ...edited.all(),
    ]);
  }
}
