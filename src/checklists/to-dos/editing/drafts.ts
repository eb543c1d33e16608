import { computed, signal } from '@angular/core';

/** What a person is writing in one editor. No answer of the back end changes it. */
export interface EditorDraft {
  readonly cardId: number;
  /** From when the person has opened it until its editor is drawn. */
  wantsFocus: boolean;
  /** It holds something that the back end does not have. */
  isUnsaved(): boolean;
  /** All that was typed, one line for each field. */
  words(): string;
}

/** The drafts of one kind, by the id of their item, or of their card for those that add one. */
export class Drafts<D extends EditorDraft> {
  private readonly entries = signal<readonly (readonly [id: number, draft: D])[]>([]);

  readonly all = computed(() => this.entries().map(([, draft]) => draft));

  get(id: number): D | undefined {
    return this.allOf(id)[0];
  }

  /** One or none, as a list: what is drawn for each of its entries is drawn anew for the next. */
  allOf(id: number): D[] {
    return this.entries().flatMap(([key, draft]) => (key === id ? draft : []));
  }

  /** The one that is kept under this id, else a new one. */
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

  /** Closes the editors in which nothing would be lost. */
  dropUntouched(): void {
    this.dropWhere((draft) => !draft.isUnsaved());
  }

  /** Returns those that it has dropped. */
  dropWhere(isDropped: (draft: D, id: number) => boolean): D[] {
    const dropped = this.entries().filter(([id, draft]) => isDropped(draft, id));
    if (dropped.length) this.entries.update((entries) => entries.filter((entry) => !dropped.includes(entry)));
    return dropped.map(([, draft]) => draft);
  }
}
