import { Injectable, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { KeptPages, MAIN_PAGES } from '~/core/navigation/kept-pages';
import { Viewer } from '~/core/session/viewer';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { WrapperLocalStorageService } from '~/core/storage/wrapper-local-storage-service';

/** What the menus of the application share. */
@Injectable({ providedIn: 'root' })
export class MenuService {
  private readonly router = inject(Router);
  private readonly navCtrl = inject(CustomNavController);
  private readonly kept = inject(KeptPages);
  private readonly storage = inject(VeskStorage);
  private readonly device = inject(WrapperLocalStorageService);
  private readonly viewer = inject(Viewer);

  private section = 'overview';
  private readonly secondaryMenu = signal(false);

  /** Whether the menu area is wide enough for a second column. */
  readonly showSecondaryMenu = this.secondaryMenu.asReadonly();

  constructor() {
    void this.storage
      .retrieve<boolean>('showSecondaryMenu')
      .then((isShown) => this.secondaryMenu.set(isShown === true));
    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (!(event instanceof NavigationEnd)) return;
      const path = event.urlAfterRedirects.slice(1).split('?')[0] ?? '';
      if (MAIN_PAGES.includes(path)) this.section = path;
    });
  }

  /** Opens a main area, and resets what earlier visits have stored about it. */
  async openArea(target: string): Promise<void> {
    this.device.attempt(() => {
      localStorage.setItem('loggedIssuesBackPage', '');
      localStorage.setItem('isAllAddressesSelected', String(showsAllProperties(target, this.viewer)));
      localStorage.setItem('shouldShowAllToDosPage', 'true');
    });

    const propertyId = this.viewer.propertyId();
    const isOneProperty = propertyId && localStorage.getItem('isAllPropertiesSelected') !== 'true';
    const query = target === '/overview' && isOneProperty ? `?propertyId=${propertyId}` : '';
    await this.navCtrl.navigateForward(target + query);
  }

  /** Returns to the last main page, and makes it anew. */
  async goToRootSection(): Promise<void> {
    await this.navCtrl.navigateRoot('reload');
    this.kept.clear();
    await this.navCtrl.navigateRoot(this.section);
  }
}

/** Whether an area begins with all properties, not with the current property. */
function showsAllProperties(target: string, viewer: Viewer): boolean {
  if (['/messages', '/maintenance', '/bills'].includes(target)) return true;
  const hasSeveral = viewer.hasSeveralProperties() !== false;
  return ['/schedule', '/my-pros'].includes(target) && hasSeveral;
}
