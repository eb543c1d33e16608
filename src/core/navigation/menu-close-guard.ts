import { Injectable, inject } from '@angular/core';
import { EventsService } from '../events/events-service';

/** The page takes the window without the side menu. */
@Injectable({ providedIn: 'root' })
export class MenuCloseGuard {
  private readonly events = inject(EventsService);

  canActivate(): boolean {
    this.events.publish('menu:close');
    return true;
  }
}
