import { Injectable, inject } from '@angular/core';
import { EventsService } from '~/core/events/events-service';

/** The page stands beside the side menu on desktop windows. */
@Injectable({ providedIn: 'root' })
export class MenuOpenGuard {
  private readonly events = inject(EventsService);

  canActivate(): boolean {
    this.events.publish('menu:open');
    return true;
  }
}
