import { DestroyRef, inject } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { overviewPath } from '~/core/navigation/overview-path';
import { PageParams } from '~/core/navigation/page-params';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

/**
 * Opens the Overview of the property `addressId`, with no way back to the page. Does nothing if the person has left the
 * page already. Call it where `inject()` works.
 */
export function leavingToProperty(): () => Promise<void> {
  const params = inject(PageParams);
  const panel = inject(RightSidePanelService);
  const navCtrl = inject(CustomNavController);
  const inPanel = inject(IN_PANEL);
  const destroyRef = inject(DestroyRef);
  return async () => {
    if (destroyRef.destroyed) return;
    const overview = overviewPath(params.get<number>('addressId'));
    if (!inPanel()) return void (await navCtrl.navigateRoot(overview));
    // Closes the panel, as that Overview may be below it already.
    panel.closeRightSidePanel();
    await navCtrl.navigateForward(overview);
  };
}

/** Like `leavingToProperty`, but for a room's form: while the map is being made, opens the rooms to confirm. */
export function leavingRoom(): () => Promise<void> {
  const params = inject(PageParams);
  const panel = inject(RightSidePanelService);
  const toProperty = leavingToProperty();
  return () =>
    params.get('cameFromBuildMap')
      ? panel.returnTo(params, `edit-rooms/${params.get<number>('addressId')}`, { cameFromBuildMap: true })
      : toProperty();
}

/** Whether the page has these parameters. If one is missing, the Overview opens instead. */
export function requireParams(...names: string[]): boolean {
  const params = inject(PageParams);
  const hasAll = names.every((name) => params.get(name));
  if (!hasAll) void inject(CustomNavController).navigateRoot('overview');
  return hasAll;
}
