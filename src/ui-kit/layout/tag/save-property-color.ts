import { InjectionToken } from '@angular/core';

/** Saves the colour that was chosen on the tag of a property. `src/properties/` provides this function. */
export const SAVE_PROPERTY_COLOR = new InjectionToken<(addressId: number, color: string) => Promise<unknown>>(
  'SAVE_PROPERTY_COLOR',
);
