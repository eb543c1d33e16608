/*
 * Maps each kind of schedule event to a side panel page and the parameters it needs. Jobs get
 * their path from `jobPath`, stays have one fixed page, and requests have two, chosen by whether
 * the pro has countered. The caller's options go to the panel unchanged, and its promise is
 * returned.
 */
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { type OpenOptions, RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { jobPath } from '../shared/job-path';
import { isOver } from '../shared/job-status';
import type { ScheduleEvent } from './schedule-event';

/** Opens the page of a job, a stay or a pro request on the schedule. */
@Injectable({ providedIn: 'root' })
export class EventOpener {
  private readonly panel = inject(RightSidePanelService);
  private readonly router = inject(Router);

  open(event: ScheduleEvent, options?: OpenOptions): Promise<void> {
    const { id } = event;
    const addressId = event.address.id;
    switch (event.kind) {
      case 'job': {
        const path = jobPath({ id, addressId, isPrivate: event.isPrivate, isPast: isOver(event.status) });
        // Only a job carries `backPage`, the address the router shows at the moment of opening.
        const values = { addressId, bookingId: event.booking.id, backPage: this.router.url };
        return this.panel.navigateTo(path, values, options);
      }
      case 'reservation':
        return this.panel.navigateTo('reservation', { reservationId: id, addressId }, options);
      case 'request': {
        const path = event.isCountered ? 'request-pro-counter' : 'pending-pro-request';
        return this.panel.navigateTo(path, { availabilityRequestId: id, addressId }, options);
      }
    }
  }
}
