import type { EventsService } from '../events/events-service';

// These keys outlast the sign-out, so that the next start says why it happened.
export const CACHE_ISSUE = 'wasLoggedOutDueToCacheIssue';
export const ACCOUNT_DELETED = 'wasAccountDeleted';

/**
 * Signs the user out if the device's stored data have become unusable. This clears them and starts the application
 * again.
 */
export function logUserOutUponUnexpectedError(events: EventsService): void {
  localStorage.setItem(CACHE_ISSUE, 'true');
  events.publish('logout');
}
