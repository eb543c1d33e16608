import { booleanAttribute, Component, computed, input, output, viewChild } from '@angular/core';
import type { SelectItem } from '~/models/select-item';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { FieldFrameComponent } from '../form-field/field-frame-component';
import { FormField } from '../form-field/form-field';
import { ImageComponent } from '../image/image-component';
import { ChoiceComponent } from './choice-component';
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
export class SelectComponent extends FormField {
  readonly items = input<readonly SelectItem<unknown>[] | null>([]);
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly hideSearch = input(false, { transform: booleanAttribute });
  readonly searchPlaceholder = input('');
  /** Shown while no option has the field's value. */
  readonly selectedItem = input<SelectItem<unknown> | null>();
  /** The chosen value, or the list of chosen values. */
  readonly optionChange = output<unknown>();

  /** Named by its mark, or its code would come with the page's. */
  protected readonly choice = viewChild<ChoiceComponent>('choice');
  protected readonly options = computed(() => this.items() ?? []);
  protected readonly text = computed(
    () => choiceText(this.options(), this.innerValue()) || this.selectedItem()?.viewValue || '',
  );
  protected readonly hasSearch = computed(
    () => !this.hideSearch() && this.options().length > MOST_WITHOUT_SEARCH,
  );

  protected choose(value: unknown) {
    this.value = value;
    this.optionChange.emit(value);
  }
}
