import { computed, inject } from '@angular/core';
import { missingRecord } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';
import type { ToDoCard } from '~/models/to-do-card';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { type CardItem, captionOf } from '../../card-items';
import { ChecklistSaves } from '../../shared/checklist-saves';
import { type ListAt, ToDosProvider } from '../../shared/to-dos-provider';
import { CardEditing } from './card-editing';
import { offerToCopy } from './copy-offer';
import type { EditorDraft } from './drafts';
import { PhotoEditing } from './photo-editing';
import { TextEditing } from './text-editing';
import { ToDoDraft } from './to-do-draft';
import { ToDoEditing } from './to-do-editing';

/** All drafts of one list, and what opening one editor means for the others. `KeptDrafts` holds it. */
export class ListEditing {
  private readonly lists = inject(ToDosProvider);
  private readonly saves = inject(ChecklistSaves);
  private readonly util = inject(UtilService);
  private readonly confirmService = inject(ConfirmService);

  readonly cards: CardEditing;
  readonly toDos: ToDoEditing;
  readonly texts: TextEditing;
  readonly photos: PhotoEditing;

  /** Whether a stored item's editor is open. Items cannot be dragged then. */
  readonly hasOpenEditor = computed(
    () => this.toDos.hasOpenEditor() || this.texts.edited.all().length + this.photos.edited.all().length > 0,
  );

  constructor(readonly at: ListAt) {
    this.cards = new CardEditing(at, (cardId) => this.dropDraftsOf(cardId));
    this.toDos = new ToDoEditing(at);
    this.texts = new TextEditing(at);
    this.photos = new PhotoEditing(at);
  }

  /** Opens the item's editor, and reads the cards again: others may have changed them. */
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
    this.cards.isReordering.set(true);
  }

  /** Whether the panel that added the item is still open: the item has no row yet. */
  isBeingAdded(cardId: number, { type, id }: CardItem): boolean {
    if (type === 'photo') return !!this.photos.added.get(cardId)?.holds(id);
    const { added } = type === 'task' ? this.toDos : this.texts;
    return added.get(cardId)?.id() === id;
  }

  /** Call it when the list is shown: scrolls to an unsaved draft. */
  enter(): void {
    const waiting = this.drafts().find(
      (draft) => draft.isUnsaved() && !(draft instanceof ToDoDraft && draft.isSaving()),
    );
    if (waiting) waiting.wantsFocus = true;
  }

  leave(): void {
    this.toDos.leaveEditors();
    this.cards.exitReorderMode();
    for (const kind of [this.toDos, this.texts, this.photos]) kind.added.dropUntouched();
    for (const kind of [this.texts, this.photos]) kind.edited.dropUntouched();
  }

  /** Shows others' changes in the editors. Unsaved words for something that others have deleted can be copied. */
  follow(cards: readonly ToDoCard[]): void {
    this.leaveDeleted(cards);
    for (const { tasks, notes, photos } of cards) {
      for (const toDo of tasks) this.toDos.edited.get(toDo.id)?.fill(toDo);
      for (const { id, body } of notes) this.texts.edited.get(id)?.fill(body);
      for (const photo of photos) this.photos.edited.get(photo.id)?.fill(captionOf(photo));
    }
  }

  isUnsaved(): boolean {
    return this.cards.isUnsaved() || this.drafts().some((draft) => draft.isUnsaved());
  }

  /** All words that were typed and not saved, item by item. */
  unsavedWords(drafts = this.drafts()): string {
    return drafts
      .filter((draft) => draft.isUnsaved())
      .map((draft) => draft.words().trim())
      .filter(Boolean)
      .join('\n\n');
  }

  private leaveDeleted(cards: readonly ToDoCard[]): void {
    const { toDos, texts, photos } = this;
    const isCardGone = ({ cardId }: EditorDraft) => !cards.some(({ id }) => id === cardId);
    const isGoneFrom = (shelf: 'tasks' | 'notes' | 'photos') => (_: EditorDraft, itemId: number) =>
      !cards.some((card) => card[shelf].some(({ id }) => id === itemId));
    const gone = [
      ...toDos.edited.dropWhere(isGoneFrom('tasks')),
      ...toDos.added.dropWhere(isCardGone),
      ...texts.edited.dropWhere(isGoneFrom('notes')),
      ...photos.edited.dropWhere(isGoneFrom('photos')),
      ...texts.added.dropWhere(isCardGone),
      ...photos.added.dropWhere(isCardGone),
    ];
    if (!gone.length) return;
    const { message } = missingRecord();
    this.saves.complain(message);
    const words = this.unsavedWords(gone);
    if (!words) return;
    // Closes the message, perhaps one of a refused save: the dialog says the same.
    this.util.closeLastOpenedToast();
    offerToCopy(this.confirmService, message, words);
  }

  private dropDraftsOf(deletedId: number): void {
    for (const { added, edited } of [this.toDos, this.texts, this.photos]) {
      for (const drafts of [added, edited]) drafts.dropWhere(({ cardId }) => cardId === deletedId);
    }
  }

  private drafts(): EditorDraft[] {
    return [this.toDos, this.texts, this.photos].flatMap(({ added, edited }) => [
      ...added.all(),
      ...edited.all(),
    ]);
  }
}
