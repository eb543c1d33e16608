import { InjectionToken } from '@angular/core';

/** Lets the person sign in, and leads back to the shown page. */
export const SIGN_IN_HERE = new InjectionToken<() => unknown>('SIGN_IN_HERE');
