import { Injectable } from '@angular/core';
import type { PageParams, PageValues } from '~/core/navigation/page-params';
import { overReload } from '~/core/storage/over-reload';
import type { EnteredTask } from './task-draft';

/** New tasks that somebody has left unsaved. Whoever adds a task at the same place goes on with it. */
@Injectable({ providedIn: 'root' })
export class LeftDrafts {
  private readonly left = new Map<string, PageValues>();

  constructor() {
    const left = overReload('left-tasks', () => [...this.left]);
    for (const [place, values] of left ?? []) this.left.set(place, values);
  }

  /** Gives them to a page that has no draft of its own. */
  recall(page: PageParams): void {
    if (!page.get('draft')) page.set(this.left.get(placeOf(page)) ?? {});
  }

  keep(page: PageParams, draft: EnteredTask): void {
    const { fields, ticked, photos } = draft;
    const entries = [fields.title, fields.description, fields.due_date, ...ticked, ...photos];
    if (entries.some(Boolean)) this.left.set(placeOf(page), { draft, createdId: page.get('createdId') });
    else this.forget(page);
  }

  forget(page: PageParams): void {
    this.left.delete(placeOf(page));
  }
}

/** The property, job or item for which the page was opened, if any. */
const placeOf = (page: PageParams): string =>
  JSON.stringify(['addressId', 'bookingId', 'itemId'].map((name) => page.get(name) ?? null));
