import { signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { Steps } from '~/core/data/steps';
import type { EditorDraft } from './drafts';

/** A text of a card, or the caption of a photo, while a person writes it. */
export class TextDraft implements EditorDraft {
  readonly text: FormControl<string>;
  /** The id of the note or photo; null until a new text is stored. */
  readonly id = signal<number | null>(null);
  /** Stores a new text only once, also if an answer is lost. */
  readonly creation = new Steps();
  /** The newest text that is on its way. */
  private sending: string | null = null;
  wantsFocus = false;

  constructor(
    readonly cardId: number,
    id: number | null = null,
    /** The stored text, as far as we know. */
    private saved = '',
  ) {
    this.text = new FormControl(saved, { nonNullable: true });
    this.id.set(id);
  }

  /** Shows the stored text, unless the person has changed it. */
  fill(stored: string): void {
    if (this.sending !== null) return;
    if (!this.isUnsaved() && stored !== this.saved) this.text.setValue(stored);
    this.saved = stored;
  }

  isUnsaved(): boolean {
    return this.text.value.trim() !== this.saved.trim();
  }

  words(): string {
    return this.text.value;
  }

  /** Resolves with whether all is saved, also words typed meanwhile. `send` resolves with whether it has succeeded. */
  async save(send: (text: string) => Promise<boolean>): Promise<boolean> {
    const text = this.text.value.trim();
    if (text === this.sending) return false;
    if (this.id() !== null && this.sending === null && !this.isUnsaved()) return true;
    this.sending = text;
    const isSaved = await send(text);
    if (isSaved) this.saved = text;
    if (text === this.sending) this.sending = null;
    return isSaved && this.sending === null && !this.isUnsaved();
  }
}
