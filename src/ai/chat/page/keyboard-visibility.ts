import { DestroyRef, inject, type Signal, signal } from '@angular/core';
import { Capacitor } from '@capacitor/core';

/** Whether the phone app's keyboard is up, for as long as the caller lives. Call it where `inject()` works. */
export function keyboardVisibility(): Signal<boolean> {
  const isVisible = signal(false);
  if (!Capacitor.isNativePlatform()) return isVisible;
  const listeners = import('@capacitor/keyboard').then(({ Keyboard }) =>
    Promise.all([
      Keyboard.addListener('keyboardWillShow', () => isVisible.set(true)),
      Keyboard.addListener('keyboardWillHide', () => isVisible.set(false)),
    ]),
  );
  inject(DestroyRef).onDestroy(
    () => void listeners.then((own) => Promise.all(own.map((listener) => listener.remove()))),
  );
  return isVisible;
}
