import { Injectable } from '@angular/core';
import type { PageParams } from '~/core/navigation/page-params';
import { overReload } from '~/core/storage/over-reload';
import type { EnteredTask } from './task-draft';

interface LeftTask {
  draft: EnteredTask;
  createdId: unknown;
}

/** New tasks that somebody has left unsaved. Whoever adds a task at the same place goes on with it. */
@Injectable({ providedIn: 'root' })
export class LeftDrafts {
  private readonly left = new Map<string, LeftTask>();
  /** By when they were begun. A step back may lead to a page that still holds one. */
  private readonly saved: Set<number>;

  constructor() {
    const left = overReload('left-tasks', () => [...this.left]);
    for (const [place, values] of left ?? []) this.left.set(place, values);
    this.saved = new Set(overReload('saved-tasks', () => [...this.saved]));
  }

  /** Hands one on to a page that has no draft of its own. */
  recall(page: PageParams): void {
    const draft = page.get<EnteredTask>('draft');
    if (draft && !this.saved.has(draft.begunAt)) return;
    if (draft) page.set({ draft: undefined, createdId: undefined });
    const [own, addressId] = [placeOf(page), page.get<number>('addressId')];
    // The board may be narrowed to another property by now, or to none: the task is found again where it fits.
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

  /** The draft is a task now, also for the pages that it was begun on. */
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
