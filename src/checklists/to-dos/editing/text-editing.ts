import { inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import type { TextNote } from '~/models/to-do-card';
import { ChecklistSaves } from '../../shared/checklist-saves';
import { type ListAt, ToDosProvider } from '../../shared/to-dos-provider';
import { Drafts } from './drafts';
import { TextDraft } from './text-draft';

/** Adds, changes and deletes the texts of one list. */
export class TextEditing {
  private readonly queries = inject(QueryClient);
  private readonly toDos = inject(ToDosProvider);
  private readonly saves = inject(ChecklistSaves);

  /** Stored texts, by note. */
  readonly edited = new Drafts<TextDraft>();
  /** New texts, by card. */
  readonly added = new Drafts<TextDraft>();

  constructor(private readonly at: ListAt) {}

  startAddTextItem(cardId: number): void {
    this.added.dropUntouched();
    this.added.open(cardId, () => new TextDraft(cardId));
  }

  enterTextEditMode(cardId: number, { id, body }: TextNote): void {
    this.edited.dropUntouched();
    this.edited.open(id, () => new TextDraft(cardId, id, body));
  }

  async saveNewTextItem(draft: TextDraft): Promise<void> {
    if (await this.save(draft, 'Failed to add note')) this.added.drop(draft);
  }

  async saveTextItem(draft: TextDraft): Promise<void> {
    if (await this.save(draft, 'Failed to update note')) this.edited.drop(draft);
  }

  async deleteTextItem(draft: TextDraft): Promise<void> {
    this.edited.drop(draft);
    const write = () => this.toDos.deleteRoomNote(this.at.listId, Number(draft.id()));
    await this.saves.save(write, 'Failed to delete note');
  }

  /** Resolves with whether the editor may close. A blank text changes nothing. */
  private async save(draft: TextDraft, failure: string): Promise<boolean> {
    if (!draft.text.value.trim()) return true;
    return draft.save((text) => this.saves.save(() => this.write(draft, text), failure));
  }

  private async write(draft: TextDraft, text: string): Promise<void> {
    if (draft.id() === null) {
      const note = await this.create(draft, text);
      draft.id.set(note.id);
      if (note.body === text) return;
    }
    await this.toDos.updateRoomNote(this.at.listId, Number(draft.id()), text);
  }

  /** Makes the note once. After a lost answer, the next call finds the note, with the text sent first. */
  private async create(draft: TextDraft, text: string): Promise<TextNote> {
    const former = (await this.notesOf(draft)).map(({ id }) => id);
    return draft.creation.create(
      'text',
      () => this.toDos.addRoomNote(this.at.listId, draft.cardId, text),
      async () =>
        (await this.notesOf(draft, 0)).find(({ id, body }) => !former.includes(id) && body === text),
    );
  }

  /** The notes on the draft's card. With the age 0 they are read again. */
  private async notesOf({ cardId }: TextDraft, age?: 0): Promise<TextNote[]> {
    const cards = await this.queries.fetch(this.toDos.getListDetail(this.at.listId), age);
    return cards.find(({ id }) => id === cardId)?.notes ?? [];
  }
}
