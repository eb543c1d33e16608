import { inject } from '@angular/core';
import type { TextNote } from '~/models/to-do-card';
import { type ListAt, ToDosProvider } from '../../to-dos-provider';
import { ChecklistSaves } from './checklist-saves';
import { Drafts } from './drafts';
import { TextDraft } from './text-draft';

/** Adds, changes and deletes the texts of one list. */
export class TextEditing {
  private readonly toDos = inject(ToDosProvider);
  private readonly saves = inject(ChecklistSaves);

  /** By note. */
  readonly edited = new Drafts<TextDraft>();
  /** By card. */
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
    const id = draft.id();
    if (id === null) draft.id.set((await this.toDos.addRoomNote(this.at.listId, draft.cardId, text)).id);
    else await this.toDos.updateRoomNote(this.at.listId, id, text);
  }
}
