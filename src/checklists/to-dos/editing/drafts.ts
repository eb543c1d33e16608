import { computed, signal } from '@angular/core';

/** What a person is writing in one editor. Answers of the back end never overwrite it. */
export interface EditorDraft {
  readonly cardId: number;
  /** True from the moment the person opens the editor until it is drawn. */
  wantsFocus: boolean;
  isUnsaved(): boolean;
  /** All typed words, one line for each field. */
  words(): string;
}

/** The drafts of one kind, by the item's id. A new item's draft has the card's id. */
export class Drafts<D extends EditorDraft> {
  private readonly entries = signal<readonly (readonly [id: number, draft: D])[]>([]);

  readonly all = computed(() => this.entries().map(([, draft]) => draft));

  get(id: number): D | undefined {
    return this.allOf(id)[0];
  }

  /** Like `get`, but as a list, so that `@for` gives the next draft an editor of its own. */
  allOf(id: number): D[] {
    return this.entries().flatMap(([key, draft]) => (key === id ? draft : []));
  }

  /** The draft that is kept under this id, else a new one. */
  open(id: number, create: () => D): D {
    const draft = this.get(id) ?? this.add(id, create());
    draft.wantsFocus = true;
    return draft;
  }

  private add(id: number, draft: D): D {
    this.entries.update((entries) => [...entries, [id, draft]]);
    return draft;
  }

  drop(draft: D): void {
    this.dropWhere((other) => other === draft);
  }

  /** Closes the editors that hold nothing unsaved. */
  dropUntouched(): void {
    this.dropWhere((draft) => !draft.isUnsaved());
  }

  /** Drops some drafts, and returns them. */
  dropWhere(isDropped: (draft: D, id: number) => boolean): D[] {
    const dropped = this.entries().filter(([id, draft]) => isDropped(draft, id));
    if (dropped.length) this.entries.update((entries) => entries.filter((entry) => !dropped.includes(entry)));
    return dropped.map(([, draft]) => draft);
  }
}
