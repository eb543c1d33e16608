import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SelectItem } from '~/models/select-item';
import { CustomValueAccessor } from '../form-field/custom-value-accessor';
import { ImageComponent } from '../image/image-component';
import { PopoverComponent } from '../../layout/popover/popover-component';
import { SearchInputComponent } from '../search-input/search-input-component';
import { labelOf } from '../select/label-of';
import { matchesSearch } from '../select/matches-search';
import { MOST_WITHOUT_SEARCH } from '../select/select-component';

/** The small drop-down of page headers, whose rows can be renamed and deleted. */
@Component({
  selector: 'vesk-header-select',
  imports: [ImageComponent, PopoverComponent, SearchInputComponent, TranslatePipe],
  templateUrl: './header-select-component.html',
  styleUrl: './header-select-component.scss',
})
export class HeaderSelectComponent<T = unknown> extends CustomValueAccessor<T> {
  readonly items = input<readonly SelectItem<T>[] | null>([]);
  /** The page's choice. It replaces the person's choice. */
  readonly selectedValue = input<T | null>();
  readonly placeholder = input('');
  readonly icon = input<string | null>();
  readonly showIcons = input(false, { transform: booleanAttribute });
  readonly richItems = input(false, { transform: booleanAttribute });
  readonly showItemActions = input(false, { transform: booleanAttribute });
  /** Together with `isEditing`, shows a text box in place of the chosen option. The page ends the editing. */
  readonly editable = input(false, { transform: booleanAttribute });
  readonly isEditing = input<boolean | null>(false);
  readonly editingValue = input('');

  readonly optionChange = output<T>();
  readonly editItem = output<SelectItem<T>>();
  readonly deleteItem = output<SelectItem<T>>();
  readonly editingValueChange = output<string>();
  readonly editSave = output<string>();
  readonly editCancel = output();

  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly labelOf = labelOf;
  protected readonly pathOf = (icon: string) => (icon.includes('/') ? icon : `assets/svg/${icon}.svg`);
  protected readonly isOpen = signal(false);
  protected readonly searchText = signal('');
  protected readonly showSearch = computed(() => (this.items()?.length ?? 0) > MOST_WITHOUT_SEARCH);
  protected readonly found = computed(() =>
    (this.items() ?? []).filter((item) => matchesSearch(item, this.searchText())),
  );
  protected readonly chosen = computed(() => this.items()?.find((item) => item.value === this.innerValue()));
  protected readonly chosenLabel = computed(() => {
    const chosen = this.chosen();
    return chosen && labelOf(chosen);
  });
  protected readonly showEditor = computed(() => this.editable() && !!this.isEditing());

  private readonly editor = viewChild<ElementRef<HTMLInputElement>>('editor');
  /** Whether the editor's text was saved or dropped. If not, leaving the editor saves it. */
  private isSettled = false;

  constructor() {
    super();
    effect(() => {
      const value = this.selectedValue();
      if (value !== undefined && value !== null) this.innerValue.set(value);
    });
    afterRenderEffect(() => {
      this.editor()?.nativeElement.select();
      this.isSettled = false;
    });
  }

  protected toggle() {
    this.searchText.set('');
    this.isOpen.update((isOpen) => !isOpen);
  }

  protected choose(item: SelectItem<T>) {
    this.value = item.value;
    this.touch();
    this.optionChange.emit(item.value);
    this.isOpen.set(false);
  }

  protected edit(item: SelectItem<T>) {
    this.isOpen.set(false);
    this.editItem.emit(item);
  }

  protected onEdit(text: string) {
    this.isSettled = false;
    this.editingValueChange.emit(text);
  }

  protected save(text: string) {
    this.isSettled = true;
    this.editSave.emit(text);
  }

  protected cancel(event: Event) {
    event.stopPropagation();
    this.isSettled = true;
    this.editCancel.emit();
  }

  protected onLeave(text: string) {
    if (!this.isSettled) this.save(text);
  }
}
