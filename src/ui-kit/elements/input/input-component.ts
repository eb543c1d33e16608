import { booleanAttribute, Component, computed, input, output, signal } from '@angular/core';
import { MaskitoDirective } from '@maskito/angular';
import { maskitoTransform } from '@maskito/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { BoxTextDirective } from '../form-field/box-text-directive';
import { FieldActions } from '../form-field/field-actions';
import { FieldFrameComponent } from '../form-field/field-frame-component';
import { FormField } from '../form-field/form-field';
import { LONGEST_NAME, nameLimitReached } from '../form-field/name-limit';
import { ImageComponent } from '../image/image-component';
import type { InputMask } from './input-mask';
import { namedMask, patternMask } from './input-mask';

/** The one-line text field. */
@Component({
  selector: 'vesk-input',
  imports: [BoxTextDirective, FieldFrameComponent, ImageComponent, MaskitoDirective, TranslatePipe],
  templateUrl: './input-component.html',
  styleUrl: './input-component.scss',
})
export class InputComponent extends FormField<string | number> {
  readonly placeholder = input<string | null>();
  readonly type = input('text');
  readonly inputMode = input<string | null>();
  readonly autoComplete = input<string | null>();
  readonly maxLength = input<number | null>();
  /** For the name of a person or thing: limits the text to `LONGEST_NAME`. */
  readonly isName = input(false, { transform: booleanAttribute });
  readonly noBorder = input(false, { transform: booleanAttribute });
  /** "phone", "currencyMask", "zipcode", "number" or "integer". */
  readonly mask = input<string | null>();
  readonly currencySymbol = input<string | null>();
  readonly customMask = input<InputMask | null>();
  readonly textSuffix = input<string | null>();
  /** Adds a button that runs this operation of the page. */
  readonly action = input<(() => unknown) | null>();
  /** Name of a drawing in `assets/svg/`. */
  readonly buttonIcon = input<string | null>();
  readonly buttonLabel = input('Apply');
  readonly handleUpdatesOnKeyUp = input(false, { transform: booleanAttribute });

  // eslint-disable-next-line @angular-eslint/no-output-native -- a blur does not bubble: pages hear it once
  readonly blur = output();

  protected readonly longest = computed(
    () => this.maxLength() ?? this.customMask()?.maxLength ?? (this.isName() ? LONGEST_NAME : null),
  );
  protected readonly actions = new FieldActions(this.actionError);

  protected readonly maskOptions = computed(() => {
    const name = this.mask();
    if (name) return namedMask(name, this.currencySymbol() ?? undefined);
    const pattern = this.customMask()?.mask;
    return pattern ? patternMask(pattern) : null;
  });

  protected readonly text = computed(() => {
    const value = this.innerValue() ?? '';
    const mask = this.maskOptions();
    if (!mask) return String(value);
    const isAmount = this.mask() === 'currencyMask' && typeof value === 'number';
    return maskitoTransform(isAmount ? value.toFixed(2) : String(value), mask);
  });

  protected readonly leadingCharacter = computed(() => this.text() && this.customMask()?.additionalCharacter);

  protected readonly isPasswordShown = signal(false);
  /** A mask needs the caret, which only text boxes tell. */
  protected readonly nativeType = computed(() =>
    this.maskOptions() || this.isPasswordShown() ? 'text' : this.type(),
  );
  protected readonly keyboard = computed(
    () => this.inputMode() ?? (this.maskOptions() ? this.maskKeyboard() : null),
  );

  protected override limitReached(): string | null {
    return this.isName() ? nameLimitReached(this.text()) : null;
  }

  protected onKeyup() {
    if (!this.handleUpdatesOnKeyUp()) return;
    this.followedControl()?.updateValueAndValidity();
    this.touch();
  }

  protected step(by: 1 | -1) {
    // Rounds off the error of binary fractions, so that 2.3 - 1 gives 1.3.
    this.value = Number(((parseFloat(this.text()) || 0) + by).toPrecision(15));
  }

  private maskKeyboard(): string {
    if (this.mask() === 'phone') return 'tel';
    if (this.customMask()?.mask?.includes('*')) return 'text';
    return this.mask() === 'currencyMask' || this.mask() === 'number' ? 'decimal' : 'numeric';
  }
}
