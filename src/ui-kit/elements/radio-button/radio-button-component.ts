import { booleanAttribute, Component, computed, input, output, signal } from '@angular/core';
import type { SelectItem } from '~/models/select-item';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ErrorMessageComponent } from '../error-message/error-message-component';
import { FormField } from '../form-field/form-field';
import { ImageComponent } from '../image/image-component';

/** A choice among options that are all in sight. */
@Component({
  selector: 'vesk-radio-button',
  imports: [ErrorMessageComponent, ImageComponent, TranslatePipe],
  templateUrl: './radio-button-component.html',
  styleUrl: './radio-button-component.scss',
})
export class RadioButtonComponent<T = unknown> extends FormField<T> {
  readonly items = input<readonly SelectItem<T>[] | null>([]);
  readonly highlightLabel = input(false, { transform: booleanAttribute });
  readonly helper = input<string | null>();
  readonly linkText = input<string | null>();
  readonly selectError = input<boolean | null>(false);
  readonly selectMessage = input<string | null>();
  /** Number of columns; the first one is filled first. */
  readonly chunkSize = input(1);
  readonly sameRow = input(false, { transform: booleanAttribute });
  /** Options that wait behind "More". */
  readonly hideItemValues = input<readonly T[] | null>([]);
  /** Positions in `items` that come first once "More" was pressed. */
  readonly ordenation = input<readonly number[] | null>();

  /** Reports every choice, even if the option was chosen already. */
  readonly optionChange = output<SelectItem<T>>();
  /** Reports only a new value, for pages that then replace other entries. */
  readonly valueChange = output<T>();
  readonly showAllOptions = output();
  readonly linkAction = output();

  private readonly showAllItems = signal(false);
  protected readonly canShowMore = computed(() => !this.showAllItems() && !!this.hideItemValues()?.length);
  protected readonly options = computed(() => {
    const items = this.items() ?? [];
    if (!this.showAllItems()) return items.filter((item) => !this.hideItemValues()?.includes(item.value));
    const first = (this.ordenation() ?? []).flatMap((position) => items[position] ?? []);
    return [...new Set([...first, ...items])];
  });
  protected readonly rows = computed(() => Math.ceil(this.options().length / this.chunkSize()) || 1);

  protected choose(option: SelectItem<T>) {
    const isChange = option.value !== this.value;
    this.value = option.value;
    this.optionChange.emit(option);
    if (isChange) this.valueChange.emit(option.value);
  }

  protected showMore() {
    this.showAllItems.set(true);
    this.showAllOptions.emit();
  }
}
