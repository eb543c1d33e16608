import type { OneSignalPlugin } from 'onesignal-cordova-plugin';

/** The push service's SDK. The phone app provides it; a browser has none. */
export function pushSdk(): OneSignalPlugin | undefined {
  return (window as { plugins?: { OneSignal?: OneSignalPlugin } }).plugins?.OneSignal;
}

/** Ends push on this device: the next person must not read the messages. */
export function endPush(): void {
  try {
    const sdk = pushSdk();
    sdk?.User.removeTags(['email', 'external_id']);
    sdk?.logout();
  } catch (error) {
    console.warn('This device could not be parted from its user:', error);
  }
}
