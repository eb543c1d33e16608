import { Injectable } from '@angular/core';
import type { PageParams } from '~/core/navigation/page-params';
import { overReload } from '~/core/storage/over-reload';
import type { EnteredTask } from './task-draft';

interface LeftTask {
  draft: EnteredTask;
  createdId: unknown;
}

/** New tasks that were left unsaved. The next new task at the same place goes on with the draft. */
@Injectable({ providedIn: 'root' })
export class LeftDrafts {
  private readonly left = new Map<string, LeftTask>();
  /** The saved drafts, by when they were begun. A step back may lead to a page that still holds one. */
  private readonly saved: Set<number>;

  constructor() {
    const left = overReload('left-tasks', () => [...this.left]);
    for (const [place, values] of left ?? []) this.left.set(place, values);
    this.saved = new Set(overReload('saved-tasks', () => [...this.saved]));
  }

  /** Gives a left draft to a page that has none of its own. */
  recall(page: PageParams): void {
    const draft = page.get<EnteredTask>('draft');
    if (draft && !this.saved.has(draft.begunAt)) return;
    if (draft) page.set({ draft: undefined, createdId: undefined });
    const [own, addressId] = [placeOf(page), page.get<number>('addressId')];
    // The board's filter may have changed since: a draft from the board is found wherever its property fits.
    const fits = ([place, { draft }]: [string, LeftTask]) =>
      isList(place) && isList(own) && (!addressId || draft.fields.address_id === addressId);
    const all = [...this.left];
    const found = all.find(([place]) => place === own) ?? all.findLast(fits);
    if (!found) return;
    this.left.delete(found[0]);
    page.set({ ...found[1] });
  }

  keep(page: PageParams, draft: EnteredTask): void {
    const { fields, ticked, photos } = draft;
    const entries = [fields.title, fields.description, fields.due_date, ...ticked, ...photos];
    if (entries.some(Boolean)) this.left.set(placeOf(page), { draft, createdId: page.get('createdId') });
    else this.forget(page);
  }

  /** Marks the draft as saved, also for the other pages that still hold it. */
  finish(page: PageParams, { begunAt }: EnteredTask): void {
    this.saved.add(begunAt);
    this.forget(page);
  }

  private forget(page: PageParams): void {
    this.left.delete(placeOf(page));
  }
}

/** The property, job or item for which the page was opened, if any. */
const placeOf = (page: PageParams): string =>
  JSON.stringify(['addressId', 'bookingId', 'itemId'].map((name) => page.get(name) ?? null));

const isList = (place: string): boolean => place.endsWith(',null,null]');
