import { Injectable, signal } from '@angular/core';
import { keepLocally } from '../storage/keep-locally';

const KEY = 'addressId';

/** The id of the property on which the user is working, kept in local storage. Pages read `Viewer.propertyId`. */
@Injectable({ providedIn: 'root' })
export class CurrentAddressService {
  private readonly writes = signal(0);

  /** The id as text, or null without a property. Templates and `computed` follow it. */
  get addressId(): string | null {
    this.writes();
    return localStorage.getItem(KEY);
  }

  set addressId(id: string | number | null | undefined) {
    keepLocally(KEY, id || null);
    this.writes.update((writes) => writes + 1);
  }
}
