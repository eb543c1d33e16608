import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

/**
 * Whether the page stands on a flat path of the sample portal ("employer-compliance"), not on a doubled one of the live
 * portal. Call it where `inject()` works.
 */
export function isSamplePortal(): boolean {
  return !inject(ActivatedRoute).snapshot.routeConfig?.path?.includes('/');
}
