import type { EventsService } from '../events/events-service';

// These keys outlast the sign-out, so that the next start says why it happened.
export const CACHE_ISSUE = 'wasLoggedOutDueToCacheIssue';
export const ACCOUNT_DELETED = 'wasAccountDeleted';

/** For stored data that became unusable: signs the user out, which clears them and starts the application again. */
export function logUserOutUponUnexpectedError(events: EventsService): void {
  localStorage.setItem(CACHE_ISSUE, 'true');
  events.publish('logout');
}
