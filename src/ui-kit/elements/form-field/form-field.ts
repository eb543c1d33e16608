import { computed, Directive, input, signal } from '@angular/core';
import { translate } from '~/core/translation/translation-service';
import { CustomValueAccessor } from './custom-value-accessor';
import { uniqueFieldId } from './unique-field-id';

/** The base of all fields with a label, a box and an error line, which `vesk-field-frame` draws. */
@Directive()
export abstract class FormField<T = unknown> extends CustomValueAccessor<T> {
  readonly label = input<string | null>();
  /** Placeholder of the empty box. */
  readonly helperText = input<string | null>();
  readonly icon = input<string | null>();
  /** Whether the form was submitted: before that, `invalid` is false. If not set, the field asks its `veskForm`. */
  readonly submitted = input<boolean | null>();
  readonly errorMessage = input<string | null>();
  readonly inputId = input<string | null>();

  private readonly isSubmitted = computed(
    () => this.submitted() ?? (!!this.followedControl() && !!this.enclosingForm?.submitted()),
  );

  private readonly ownId = uniqueFieldId();
  readonly id = computed(() => this.inputId() || this.ownId);
  /** Names a field without a label for screen readers. */
  protected readonly ariaLabel = computed(() =>
    this.label() ? null : translate(this.helperText() || '') || null,
  );
  readonly labelId = computed(() => `${this.id()}-label`);
  readonly errorId = computed(() => `${this.id()}-error`);

  /** Why the field's own action failed; shown whether the value is valid or not. */
  protected readonly actionError = signal<string | null>(null);
  readonly invalid = computed(() => this.isSubmitted() && !this.isDisabled() && !this.valid());
  readonly error = computed(
    () => this.actionError() ?? this.limitReached() ?? (this.invalid() ? this.errorMessage() : null),
  );

  /** Why no more can be entered, or null while there is room. */
  protected limitReached(): string | null {
    return null;
  }
}
