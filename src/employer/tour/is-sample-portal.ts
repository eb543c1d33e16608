import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

/**
 * Whether the page belongs to the sample portal, whose paths are simple ("employer-compliance"). The live portal's
 * paths name the page twice. Call it where `inject()` works.
 */
export function isSamplePortal(): boolean {
  return !inject(ActivatedRoute).snapshot.routeConfig?.path?.includes('/');
}
