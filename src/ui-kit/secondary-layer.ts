import { InjectionToken, signal, type Signal } from '@angular/core';

/**
 * Whether the page around an element lies over the main one, in the right side panel: cards and fields have the
 * ground of the second layer there, to stand out. `vesk-wrapper` provides it to all that is inside.
 */
export const SECONDARY_LAYER = new InjectionToken<Signal<boolean>>('SECONDARY_LAYER', {
  providedIn: 'root',
  factory: () => signal(false),
});
