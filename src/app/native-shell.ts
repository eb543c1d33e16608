import type { Injector } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';

/** The push service waits, so that the first screen comes first. */
const PUSH_DELAY_MS = 1000;

/** Sets up the phone app around the pages: start screen, push service, keyboard. */
export async function startNativeShell(injector: Injector): Promise<void> {
  if (!Capacitor.isNativePlatform()) return;
  setTimeout(() => void startPush(injector), PUSH_DELAY_MS);
  const isApple = Capacitor.getPlatform() === 'ios';
  document.body.classList.add(isApple ? 'ios-native' : 'android-platform');
  const { SplashScreen } = await import('@capacitor/splash-screen');
  await SplashScreen.hide();
  if (!isApple) return;
  const { Keyboard } = await import('@capacitor/keyboard');
  await Keyboard.setAccessoryBarVisible({ isVisible: false });
  if (Capacitor.isPluginAvailable('idfa')) {
    await registerPlugin<{ requestPermission(): Promise<void> }>('idfa').requestPermission();
  }
}

async function startPush(injector: Injector): Promise<void> {
  const { OneSignalNotificationService } = await import('~/messages/shared/one-signal-notification-service');
  await injector.get(OneSignalNotificationService).initOneSignal();
}
