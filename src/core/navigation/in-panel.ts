import { InjectionToken, type Signal, signal } from '@angular/core';

/** Whether the page stands in the right side panel: `protected readonly inPanel = inject(IN_PANEL)`. */
export const IN_PANEL = new InjectionToken<Signal<boolean>>('IN_PANEL', {
  factory: () => signal(false).asReadonly(),
});
