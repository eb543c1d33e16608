import { computed, signal } from '@angular/core';

/** What a person is writing in one editor. No answer of the back end changes it. */
export interface Draft {
  readonly cardId: number;
  /** From when the person has opened it until its editor is drawn. */
  wantsFocus: boolean;
  /** It holds something that the back end does not have. */
  isUnsaved(): boolean;
}

/** The drafts of one kind, by the id of their item, or of their card for those that add one. */
export class Drafts<D extends Draft> {
  private readonly byId = signal<ReadonlyMap<number, D>>(new Map());

  readonly all = computed(() => [...this.byId().values()]);

  get(id: number): D | undefined {
    return this.byId().get(id);
  }

  /** The one that is kept under this id, else a new one. */
  open(id: number, create: () => D): D {
    const draft = this.get(id) ?? create();
    draft.wantsFocus = true;
    this.byId.update((drafts) => new Map(drafts).set(id, draft));
    return draft;
  }

  drop(draft: D): void {
    this.dropWhere((other) => other === draft);
  }

  /** Closes the editors in which nothing would be lost. */
  dropUntouched(): void {
    this.dropWhere((draft) => !draft.isUnsaved());
  }

  dropWhere(isDropped: (draft: D, id: number) => boolean): void {
    const kept = [...this.byId()].filter(([id, draft]) => !isDropped(draft, id));
    if (kept.length < this.byId().size) this.byId.set(new Map(kept));
  }
}
