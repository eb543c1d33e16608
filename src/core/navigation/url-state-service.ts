import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { mergeQuery, type QueryValues } from './merge-query';

/** Keeps a page's choices in the address bar, so that a reload or a shared link shows the same. */
@Injectable({ providedIn: 'root' })
export class UrlStateService {
  private readonly location = inject(Location);

  /** Changes these parameters of the current address without a navigation. Null removes a parameter. */
  updateQueryParams(params: QueryValues, path?: string): void {
    const [current = '', query = ''] = this.location.path().split(/\?(.*)/s);
    this.location.replaceState(path ?? current, mergeQuery(query, params), this.location.getState());
  }

  /** Like `updateQueryParams`, but in a new history entry: one step back, and the page is as before. */
  addEntry(params: QueryValues): void {
    const [path = '', query = ''] = this.location.path().split(/\?(.*)/s);
    this.location.go(path, mergeQuery(query, params), this.location.getState());
  }
}
