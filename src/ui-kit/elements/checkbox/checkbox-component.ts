import { Component, computed, effect, input, model } from '@angular/core';
import type { SelectItem } from '~/models/select-item';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CustomValueAccessor } from '../form-field/custom-value-accessor';
import { uniqueFieldId } from '../form-field/unique-field-id';
import { ImageComponent } from '../image/image-component';

/** A check box with its text, bound to a form control or to `checked`. */
@Component({
  selector: 'vesk-checkbox',
  imports: [ImageComponent, TranslatePipe],
  templateUrl: './checkbox-component.html',
  styleUrl: './checkbox-component.scss',
})
export class CheckboxComponent extends CustomValueAccessor<boolean> {
  /** A box for each item, all with the same state. Without items, one box with the text `label`. */
  readonly items = input<readonly SelectItem<unknown>[] | null>();
  readonly label = input<string | null>();
  /** Name of a drawing in `assets/svg/`, shown before the label. */
  readonly icon = input<string | null>();
  readonly initValue = input<boolean | null>();
  readonly checked = model<boolean | null>();
  /** The box's id, for a page that writes a `<label for>` itself. */
  readonly inputId = input<string | null>();

  protected readonly titleId = uniqueFieldId();
  protected readonly boxes = computed(() => {
    const items = this.items();
    return items?.length ? items : [{ viewValue: this.label(), isName: false }];
  });
  protected readonly title = computed(() => (this.items()?.length ? this.label() : null));
  /** Whether the person has pressed the box. The form reads this if the box has no control. */
  dirty = false;

  constructor() {
    super();
    effect(() => {
      const state = this.checked() ?? this.initValue();
      if (state !== undefined && state !== null) this.innerValue.set(state);
    });
  }

  protected toggle() {
    if (!this.followedControl() && !this.dirty) this.enclosingForm?.noteChange(this, !!this.value);
    this.dirty = true;
    this.value = !this.value;
    this.checked.set(this.value);
  }
}
