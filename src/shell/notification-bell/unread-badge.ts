import { InjectionToken, type Signal } from '@angular/core';

/** The number of unread notifications, as the bell shows it. The messages provide it. */
export const UNREAD_BADGE = new InjectionToken<Signal<string>>('UNREAD_BADGE');
