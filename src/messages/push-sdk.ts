import type { OneSignalPlugin } from 'onesignal-cordova-plugin';

/** The push service's SDK. The phone app puts it there; a browser has none. */
export function pushSdk(): OneSignalPlugin | undefined {
  return (window as { plugins?: { OneSignal?: OneSignalPlugin } }).plugins?.OneSignal;
}

/** Nobody is to read the messages of who used this device before. */
export function endPush(): void {
  try {
    const sdk = pushSdk();
    sdk?.User.removeTags(['email', 'external_id']);
    sdk?.logout();
  } catch (error) {
    console.warn('This device could not be parted from its user:', error);
  }
}
