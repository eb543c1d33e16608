import type { AfterContentChecked, OnDestroy } from '@angular/core';
import {
  booleanAttribute,
  ChangeDetectorRef,
  computed,
  Directive,
  inject,
  input,
  signal,
} from '@angular/core';
import type { AbstractControl, ControlValueAccessor, ValidatorFn } from '@angular/forms';
import { NgControl } from '@angular/forms';
import type { Subscription } from 'rxjs';
import { FormDirective } from '~/core/forms/form-directive';

/**
 * Ties a field to its form control. The page gives the control in `form`, or binds it with `formControlName`,
 * `formControl` or `ngModel`, or both: an entry still reaches the control only once.
 */
@Directive()
export abstract class CustomValueAccessor<T = unknown>
  implements ControlValueAccessor, AfterContentChecked, OnDestroy
{
  readonly form = input<AbstractControl | null>();
  readonly disabled = input(false, { transform: booleanAttribute });

  readonly innerValue = signal<T | null | undefined>(undefined);
  readonly isDisabled = computed(
    () => this.disabled() || this.controlDisabled() || this.enclosingForm?.isReadOnly() === true,
  );
  /** Whether the control is valid; false without a control. */
  protected readonly valid = signal(false);
  private readonly controlDisabled = signal(false);
  /** The field's own rule, which the control has as long as the field exists. */
  protected readonly validator?: ValidatorFn;

  protected readonly enclosingForm = inject(FormDirective, { optional: true });
  private readonly binding = inject(NgControl, { self: true, optional: true });
  private readonly changeDetector = inject(ChangeDetectorRef);
  private control?: AbstractControl | null;
  private events?: Subscription;
  private changed: (value: unknown) => void = () => undefined;
  private touched: () => void = () => undefined;

  constructor() {
    if (this.binding) this.binding.valueAccessor = this;
  }

  get value(): T | null | undefined {
    return this.innerValue();
  }
  /** Takes what the person enters. `writeValue` takes what the page writes. */
  set value(value: T | null | undefined) {
    if (value === this.innerValue()) return;
    const control = this.followedControl();
    if (control?.pristine) this.enclosingForm?.noteChange(control, this.innerValue());
    this.innerValue.set(value);
    this.changed(value);
    const form = this.form();
    if (form && form !== this.binding?.control) {
      // Sends no event yet: its listeners would still read the former value.
      form.markAsDirty({ emitEvent: false });
      form.setValue(value);
    }
  }

  writeValue(value: T | null | undefined) {
    this.innerValue.set(value);
  }

  registerOnChange(listener: (value: unknown) => void) {
    this.changed = listener;
  }

  registerOnTouched(listener: () => void) {
    this.touched = listener;
  }

  setDisabledState(disabled: boolean) {
    this.controlDisabled.set(disabled);
  }

  touch() {
    this.touched();
    if (!this.binding) this.form()?.markAsTouched();
  }

  ngAfterContentChecked() {
    const control = this.followedControl();
    if (control !== this.control) {
      this.leaveControl();
      this.control = control;
      // Reports a new control that is dirty already: the page has put back an earlier entry.
      if (control?.dirty) this.enclosingForm?.noteChange(control, null);
      if (this.validator) {
        control?.addValidators(this.validator);
        // Waits, because the page is just being drawn with the former state.
        queueMicrotask(() => this.validate());
      }
      // Listens to the control, which is not a signal: field and page must also show what is written after loading.
      this.events = control?.events.subscribe(() => {
        this.readControl();
        this.changeDetector.markForCheck();
      });
    }
    this.readControl();
  }

  ngOnDestroy() {
    this.leaveControl();
  }

  protected followedControl(): AbstractControl | null | undefined {
    return this.form() ?? this.binding?.control;
  }

  protected validate() {
    this.control?.updateValueAndValidity({ emitEvent: false });
    this.changeDetector.markForCheck();
  }

  private leaveControl() {
    this.events?.unsubscribe();
    if (!this.control || !this.validator) return;
    this.control.removeValidators(this.validator);
    this.control.updateValueAndValidity({ emitEvent: false });
  }

  private readControl() {
    const control = this.control;
    if (!control) return;
    this.valid.set(control.valid);
    this.controlDisabled.set(control.disabled);
    if (!this.binding && control.value !== this.innerValue()) this.writeValue(control.value as T);
  }
}
