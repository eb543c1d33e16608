import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import type { SelectItem } from '~/models/select-item';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { FieldFrameComponent } from '../form-field/field-frame-component';
import { FormField } from '../form-field/form-field';
import { ImageComponent } from '../image/image-component';
import { ChoiceComponent } from './choice-component';
import type { ChoiceField } from './choice-field';
import { choiceText } from './choice-text';

/** Lists of more options than this have a search box. */
export const MOST_WITHOUT_SEARCH = 5;

/** The drop-down field: one choice of a list, or several. */
@Component({
  selector: 'vesk-select',
  imports: [ChoiceComponent, FieldFrameComponent, ImageComponent, TranslatePipe],
  templateUrl: './select-component.html',
  styleUrl: './select-component.scss',
})
export class SelectComponent extends FormField implements ChoiceField {
  readonly items = input<readonly SelectItem<unknown>[] | null>([]);
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly hideSearch = input(false, { transform: booleanAttribute });
  readonly searchPlaceholder = input('');
  /** Shown while no option has the field's value. */
  readonly selectedItem = input<SelectItem<unknown> | null>();
  /* eslint-disable @typescript-eslint/no-explicit-any -- a value, or with `multiple` a list: the page knows */
  /** Reports every choice, even if the option was chosen already. */
  readonly optionChange = output<any>();
  /** Reports only a new value, for pages that then replace other entries. */
  readonly valueChange = output<any>();
  /* eslint-enable @typescript-eslint/no-explicit-any */

  readonly hasLabel = computed(() => !!this.label());
  readonly options = computed(() => this.items() ?? []);
  readonly text = computed(
    () => choiceText(this.options(), this.innerValue()) || this.selectedItem()?.viewValue || '',
  );
  readonly hasSearch = computed(() => !this.hideSearch() && this.options().length > MOST_WITHOUT_SEARCH);

  choose(value: unknown) {
    const isChange = value !== this.value;
    this.value = value;
    this.optionChange.emit(value);
    if (isChange) this.valueChange.emit(value);
  }
}
