import { EnvironmentInjector, effect, inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';

/** Leaves time to see what the notifications would be about. */
const DELAY_MS = 2000;

/** Asks for the permission to notify, in the phone app, soon after there is a reason to. Call it in a constructor. */
export function askForPushWhen(hasReason: () => boolean): void {
  if (!Capacitor.isNativePlatform()) return;
  const injector = inject(EnvironmentInjector);
  const ask = async () => {
    const { OneSignalNotificationService } = await import('./one-signal-notification-service');
    await injector.get(OneSignalNotificationService).requestPermissionIfNeeded();
  };
  effect((onCleanup) => {
    if (!hasReason()) return;
    const timer = setTimeout(() => void ask(), DELAY_MS);
    onCleanup(() => clearTimeout(timer));
  });
}
