import { InjectionToken } from '@angular/core';

/** Lets the person sign in, and leads back to the page that is shown. */
export const SIGN_IN_HERE = new InjectionToken<() => unknown>('SIGN_IN_HERE');
