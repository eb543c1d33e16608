import { InjectionToken, type Signal } from '@angular/core';

/** How many notifications are unread, as the bell shows it. The messages know. */
export const UNREAD_BADGE = new InjectionToken<Signal<string>>('UNREAD_BADGE');
