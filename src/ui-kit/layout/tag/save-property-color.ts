import { InjectionToken } from '@angular/core';

/** How a property keeps the colour that was chosen on its tag. The properties provide it. */
export const SAVE_PROPERTY_COLOR = new InjectionToken<(addressId: number, color: string) => Promise<unknown>>(
  'SAVE_PROPERTY_COLOR',
);
