import { InjectionToken } from '@angular/core';

/** Lets the person sign in, and then shows the same page again. */
export const SIGN_IN_HERE = new InjectionToken<() => unknown>('SIGN_IN_HERE');
