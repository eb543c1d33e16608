import type { OneSignalPlugin } from 'onesignal-cordova-plugin';

/** The push service's SDK. The phone app puts it there; a browser has none. */
export function pushSdk(): OneSignalPlugin | undefined {
  return (window as { plugins?: { OneSignal?: OneSignalPlugin } }).plugins?.OneSignal;
}
