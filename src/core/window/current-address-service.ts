import { inject, Injectable, signal } from '@angular/core';
import { EventsService } from '../events/events-service';

const KEY = 'addressId';

/** The id of the property that the user is working on, shared through local storage. */
@Injectable({ providedIn: 'root' })
export class CurrentAddressService {
  private readonly events = inject(EventsService);
  private readonly writes = signal(0);

  /** As text, null without one. Templates and `computed` follow it. */
  get addressId(): string | null {
    this.writes();
    return localStorage.getItem(KEY);
  }

  /** Every write is announced, also one of the same value. */
  set addressId(id: string | number | null | undefined) {
    if (id) localStorage.setItem(KEY, String(id));
    else localStorage.removeItem(KEY);
    this.writes.update((writes) => writes + 1);
    this.events.publish('address:changed');
  }
}
