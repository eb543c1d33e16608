import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';

/** The page that receives the return from a vendor's sign-in page, if the address names the vendor in its query. */
function vendorReturn(search: string): string | null {
  const query = new URLSearchParams(search);
  const type = query.get('integrationType');
  if (!type || !(query.get('code') || query.has('error'))) return null;
  const answer = [...query].filter(([name]) => name === 'code' || name === 'state');
  return `authorization/${encodeURIComponent(type)}?${new URLSearchParams(answer)}`;
}

/** The path that a link opens in the phone app; null if the link is not an address. */
export function deepLinkTarget(link: string): string | null {
  if (!URL.canParse(link)) return null;
  const { host, pathname, search, hash } = new URL(link);
  // In "app://authorization/hospitable", the host is the beginning of the path.
  const path = host === 'authorization' ? host + pathname : pathname.slice(1);
  const ofHash = hash.startsWith('#/') && hash.length > 2 ? hash.slice(2) : 'login';
  return vendorReturn(search) ?? (path ? path + search : ofHash);
}

/**
 * In the phone app, opens the page of a link that leads to the app. In the browser, corrects the address when a
 * vendor's sign-in page sends the person back.
 */
@Injectable({ providedIn: 'root' })
export class DeepLinks {
  private readonly navCtrl = inject(CustomNavController);
  private readonly location = inject(Location);

  /** Call this before the first navigation, which then begins at the corrected address. */
  async follow(): Promise<void> {
    const returned = vendorReturn(location.search);
    if (returned) this.location.replaceState(`/${returned}`, '', this.location.getState());
    if (!Capacitor.isNativePlatform()) return;
    const { App } = await import('@capacitor/app');
    await App.addListener('appUrlOpen', ({ url }) => {
      const path = deepLinkTarget(url);
      if (!path) return;
      void this.navCtrl.navigateForward(path);
      void closeInAppBrowser();
    });
  }
}

/** Closes a vendor's sign-in page, which would stay in front of the application on iOS. */
async function closeInAppBrowser(): Promise<void> {
  const { Browser } = await import('@capacitor/browser');
  // Fails, harmlessly, if no browser is open.
  await Browser.close().catch(() => undefined);
}
