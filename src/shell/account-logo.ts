import { DestroyRef, type Signal, inject, signal } from '@angular/core';
import { EventsService } from '~/core/events/events-service';

/** The address of the account's own logo, or an empty text. Call it where `inject()` works. */
export function accountLogo(): Signal<string> {
  const logo = signal(readLogo());
  const branding = inject(EventsService).subscribe('updateMenu', () => logo.set(readLogo()));
  inject(DestroyRef).onDestroy(() => branding.unsubscribe());
  return logo;
}

function readLogo(): string {
  return localStorage.getItem('custom.logo')?.replace(/^(nil|undefined)$/, '') ?? '';
}
