import type { EventsService } from '../events/events-service';

// They outlast the sign-out, so that the next start says why it happened.
export const CACHE_ISSUE = 'wasLoggedOutDueToCacheIssue';
export const ACCOUNT_DELETED = 'wasAccountDeleted';

/** For when what the device keeps has become unusable: the sign-out clears it and starts the application again. */
export function logUserOutUponUnexpectedError(events: EventsService): void {
  localStorage.setItem(CACHE_ISSUE, 'true');
  events.publish('logout');
}
