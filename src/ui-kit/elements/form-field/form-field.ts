import { computed, Directive, input, signal } from '@angular/core';
import { translate } from '~/core/translation/translation-service';
import { CustomValueAccessor } from './custom-value-accessor';
import { uniqueFieldId } from './unique-field-id';

/** What all fields with a label, a box and an error line have in common. `vesk-field-frame` draws it. */
@Directive()
export abstract class FormField<T = unknown> extends CustomValueAccessor<T> {
  readonly label = input<string | null>();
  /** Placeholder of the empty box. */
  readonly helperText = input<string | null>();
  readonly icon = input<string | null>();
  /** The page's flag that the form was sent. No field complains before. */
  readonly submitted = input<boolean | null>(false);
  readonly errorMessage = input<string | null>();
  readonly inputId = input<string | null>();

  private readonly ownId = uniqueFieldId();
  readonly id = computed(() => this.inputId() || this.ownId);
  /** Names a field without a label for those who do not see its place. */
  protected readonly ariaLabel = computed(() =>
    this.label() ? null : translate(this.helperText() || '') || null,
  );
  readonly labelId = computed(() => `${this.id()}-label`);
  readonly errorId = computed(() => `${this.id()}-error`);

  /** Why the field's own action failed; shown whether the value is valid or not. */
  protected readonly actionError = signal<string | null>(null);
  readonly invalid = computed(() => !!this.submitted() && !this.isDisabled() && !this.valid());
  readonly error = computed(() => this.actionError() ?? (this.invalid() ? this.errorMessage() : null));
}
