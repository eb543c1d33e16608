import { inject } from '@angular/core';
import { WindowService } from '~/core/window/window-service';

/**
 * Whether what is being created belongs to a page that lies over the main one, in the right side panel. Such cards
 * and fields wear the class "secondary-layer". To be called while a component is created.
 */
export function isSecondaryLayer(): boolean {
  return inject(WindowService).isDesktopRes && localStorage.getItem('isPrimaryLayer') === 'false';
}
