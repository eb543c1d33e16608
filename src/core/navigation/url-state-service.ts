import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { mergeQuery, type QueryValues } from './merge-query';

/** Keeps what a page shows in the address bar, so that a reload or a shared link shows the same. */
@Injectable({ providedIn: 'root' })
export class UrlStateService {
  private readonly location = inject(Location);

  /** Changes these parameters of the current address, without a navigation. A value of null removes one. */
  updateQueryParams(params: QueryValues, path?: string): void {
    const [current = '', query = ''] = this.location.path().split(/\?(.*)/s);
    this.location.replaceState(path ?? current, mergeQuery(query, params), this.location.getState());
  }

  /** The same in a history entry of its own: one step back, the page is as it was. */
  addEntry(params: QueryValues): void {
    const [path = '', query = ''] = this.location.path().split(/\?(.*)/s);
    this.location.go(path, mergeQuery(query, params), this.location.getState());
  }
}
