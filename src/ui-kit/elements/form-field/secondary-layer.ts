import { inject } from '@angular/core';
import { WindowService } from '~/core/window/window-service';

/** Whether what is being created stands in the right side panel, where cards and fields have the second layer's ground. */
export function isSecondaryLayer(): boolean {
  return inject(WindowService).isDesktopRes && localStorage.getItem('isPrimaryLayer') === 'false';
}
