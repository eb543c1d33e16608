import { Injectable, inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { VeskStorage } from '~/core/storage/vesk-storage';

/** What a link opens in the phone app; null for one that is no address. */
export function deepLinkTarget(link: string): { path: string; integrationCode?: string } | null {
  if (!URL.canParse(link)) return null;
  const { pathname, search, searchParams, hash } = new URL(link);
  const type = searchParams.get('integrationType');
  const code = searchParams.get('code');
  if (type && code) {
    const path = `authorization/${encodeURIComponent(type)}?code=${encodeURIComponent(code)}`;
    return { path, integrationCode: code };
  }
  const path = pathname.slice(1);
  if (path) return { path: path + search };
  return { path: hash.startsWith('#/') && hash.length > 2 ? hash.slice(2) : 'login' };
}

/** Opens the page of a link that brought the phone app to the front. */
@Injectable({ providedIn: 'root' })
export class DeepLinks {
  private readonly navCtrl = inject(CustomNavController);
  private readonly storage = inject(VeskStorage);

  async follow(): Promise<void> {
    if (!Capacitor.isNativePlatform()) return;
    const { App } = await import('@capacitor/app');
    await App.addListener('appUrlOpen', ({ url }) => void this.open(url));
  }

  private async open(link: string): Promise<void> {
    const target = deepLinkTarget(link);
    if (!target) return;
    if (target.integrationCode) await this.storage.save('integrationCode', target.integrationCode);
    await this.navCtrl.navigateForward(target.path);
  }
}
