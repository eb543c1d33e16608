import { Injectable, inject } from '@angular/core';
import { EventsService } from '~/core/events/events-service';

/** Opens the side menu beside the page on desktop windows. */
@Injectable({ providedIn: 'root' })
export class MenuOpenGuard {
  private readonly events = inject(EventsService);

  canActivate(): boolean {
    this.events.publish('menu:open');
    return true;
  }
}
