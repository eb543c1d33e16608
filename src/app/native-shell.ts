import { Capacitor, registerPlugin } from '@capacitor/core';

/** Hands the screen over to the application inside the phone app. */
export async function startNativeShell(): Promise<void> {
  if (!Capacitor.isNativePlatform()) return;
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
