import { Injectable, inject } from '@angular/core';
import { EventsService } from '../events/events-service';

/** Hides the side menu, so that the page has the whole window. */
@Injectable({ providedIn: 'root' })
export class MenuCloseGuard {
  private readonly events = inject(EventsService);

  canActivate(): boolean {
    this.events.publish('menu:close');
    return true;
  }
}
