import { effect, untracked } from '@angular/core';
import { FormControl, type ValidatorFn } from '@angular/forms';

/**
 * The control for a field whose value lives in a signal. It only shows the value: what the person chooses goes to the
 * signal's owner through the field's output. Call this where `inject()` works.
 *
 *     protected readonly serviceField = controlOf(() => this.service()?.key);
 *
 *     <vesk-select [form]="serviceField" [items]="items()" (optionChange)="params.set({ serviceKey: $event })" />
 */
export function controlOf<T>(value: () => T | null | undefined, validators?: ValidatorFn | ValidatorFn[]) {
  const control = new FormControl<T | null>(null, validators);
  effect(() => {
    const shown = value() ?? null;
    untracked(() => control.setValue(shown));
  });
  return control;
}
