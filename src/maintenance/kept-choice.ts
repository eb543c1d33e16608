import { effect, inject, signal, untracked, type WritableSignal } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';

/** A search or filter that is still set when the person comes back to the page. */
export function keptChoice<T>(name: string, initial: T): WritableSignal<T> {
  const params = inject(PageParams);
  let kept = params.get<T>(name) ?? initial;
  const choice = signal(kept);
  effect(() => {
    if (choice() === kept) return;
    kept = choice();
    untracked(() => params.set({ [name]: kept }));
  });
  return choice;
}
