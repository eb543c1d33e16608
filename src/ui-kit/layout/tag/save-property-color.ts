import { InjectionToken } from '@angular/core';

/** Saves the colour chosen on a property's tag. `src/properties/` provides this function. */
export const SAVE_PROPERTY_COLOR = new InjectionToken<(addressId: number, color: string) => Promise<unknown>>(
  'SAVE_PROPERTY_COLOR',
);
