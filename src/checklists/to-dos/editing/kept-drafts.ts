import { Injectable, Injector, inject, runInInjectionContext } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { AuthState } from '~/core/session/auth-state';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import type { ListAt } from '../../shared/to-dos-provider';
import { offerToCopy } from './copy-offer';
import { ListEditing } from './list-editing';

/** Keeps the drafts of each list after the page has gone. The browser asks before unsaved words are lost. */
@Injectable({ providedIn: 'root' })
export class KeptDrafts {
  private readonly injector = inject(Injector);
  private readonly confirmService = inject(ConfirmService);
  private readonly lists = new Map<number, ListEditing>();

  constructor() {
    const authState = inject(AuthState);
    fromEvent(window, 'beforeunload')
      .pipe(takeUntilDestroyed())
      .subscribe((leaving) => {
        const isUnsaved = [...this.lists.values()].some((list) => list.isUnsaved());
        if (isUnsaved && authState.signedIn()) leaving.preventDefault();
      });
  }

  /** The drafts of a list. Their writes name this property from now on. */
  of({ listId, addressId }: ListAt): ListEditing {
    const editing =
      this.lists.get(listId) ??
      runInInjectionContext(this.injector, () => new ListEditing({ listId, addressId }));
    editing.at.addressId = addressId;
    this.lists.set(listId, editing);
    return editing;
  }

  /** Calls `handBack` for the lists that others have deleted. `lists` are those that remain. */
  keepOnly(lists: readonly { id: number }[]): void {
    for (const listId of this.lists.keys()) if (!lists.some(({ id }) => id === listId)) this.handBack(listId);
  }

  /**
   * Forgets the drafts of a list that others have deleted, and offers unsaved words to be copied. Returns whether there
   * are any.
   */
  handBack(listId: number): boolean {
    const list = this.lists.get(listId);
    const words = [list?.unsavedWords(), list?.cards.newCardName.value].filter(Boolean).join('\n\n');
    this.drop(listId);
    if (words) offerToCopy(this.confirmService, 'This checklist does not exist any more.', words);
    return !!words;
  }

  /** Forgets the drafts of a list that the person has deleted. */
  drop(listId: number): void {
    this.lists.delete(listId);
  }
}
