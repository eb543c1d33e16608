import type { EventsService } from '../events/events-service';

// The sign-out leaves these keys, so that the next start says why it happened.
export const CACHE_ISSUE = 'wasLoggedOutDueToCacheIssue';
export const ACCOUNT_DELETED = 'wasAccountDeleted';

/** For stored data that became unusable: signs the user out, which clears the data and starts the application again. */
export function logUserOutUponUnexpectedError(events: EventsService): void {
  localStorage.setItem(CACHE_ISSUE, 'true');
  events.publish('logout');
}
