import { DestroyRef, inject } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { overviewPath } from '~/core/navigation/overview-path';
import { PageParams } from '~/core/navigation/page-params';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

/**
 * Ends a page on the Overview of the property `addressId`, with no way back to the page. Nothing happens when the
 * person has left it already. Call it where `inject()` works.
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
    // That Overview may be below the panel already.
    panel.closeRightSidePanel();
    await navCtrl.navigateForward(overview);
  };
}

/** The same for the form of a room. While the property is being mapped it leads to the rooms, to be confirmed. */
export function leavingRoom(): () => Promise<void> {
  const params = inject(PageParams);
  const panel = inject(RightSidePanelService);
  const toProperty = leavingToProperty();
  return () =>
    params.get('cameFromBuildMap')
      ? panel.returnTo(params, `edit-rooms/${params.get<number>('addressId')}`, { cameFromBuildMap: true })
      : toProperty();
}

/** Whether the page has these parameters. One that was opened by its bare address gives way to the Overview. */
export function requireParams(...names: string[]): boolean {
  const params = inject(PageParams);
  const hasAll = names.every((name) => params.get(name));
  if (!hasAll) void inject(CustomNavController).navigateRoot('overview');
  return hasAll;
}
