import {
  afterNextRender,
  ChangeDetectorRef,
  Component,
  computed,
  ElementRef,
  forwardRef,
  inject,
  Injector,
  input,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { MAT_FORM_FIELD } from '@angular/material/form-field';
import type { MatOptionSelectionChange } from '@angular/material/core';
import { MatOption, MatSelect, MatSelectTrigger } from '@angular/material/select';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { SelectItem } from '~/models/select-item';
import { ImageComponent } from '../image/image-component';

/** Keys that move in the list while the text of its search box is typed. */
const LIST_KEYS = ['ArrowDown', 'ArrowUp', 'PageDown', 'PageUp', 'Enter', 'Tab'];

/** The drop-down list of `vesk-select` and `vesk-filter`: Material's select with a search box on top of long lists. */
@Component({
  selector: 'vesk-choice',
  imports: [ImageComponent, MatOption, MatSelect, MatSelectTrigger, TranslatePipe],
  templateUrl: './choice-component.html',
  styleUrl: './choice-component.scss',
  // The list stands outside this element.
  encapsulation: ViewEncapsulation.None,
  host: { '(focusin)': 'drawOptions()', '(pointerenter)': 'drawOptions()', '(pointerdown)': 'drawOptions()' },
  // The select takes its place and its label from the form field around it: here from this component.
  viewProviders: [{ provide: MAT_FORM_FIELD, useExisting: forwardRef(() => ChoiceComponent) }],
})
export class ChoiceComponent {
  readonly items = input.required<readonly SelectItem<unknown>[]>();
  readonly value = input.required<unknown>();
  /** What the closed list says. */
  readonly text = input.required<string>();
  readonly placeholder = input('');
  readonly multiple = input(false);
  readonly search = input(false);
  readonly searchPlaceholder = input('');
  readonly disabled = input(false);
  readonly invalid = input(false);
  readonly selectId = input('');
  readonly labelId = input<string | null>(null);
  readonly errorId = input('');
  readonly ariaLabel = input('');
  /** The element under which the list opens, as wide as it is. */
  readonly origin = input.required<ElementRef<HTMLElement>>();
  readonly chosen = output<unknown>();

  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly injector = inject(Injector);
  private readonly select = viewChild.required(MatSelect);
  private readonly searchBox = viewChild<ElementRef<HTMLInputElement>>('searchBox');

  protected readonly searchText = signal('');
  protected readonly activeOption = signal<string | null>(null);
  /** Options exist from the first approach on: a page may hold dozens of lists of every quarter of an hour. */
  protected readonly isDrawn = signal(false);
  protected readonly selection = computed(() => {
    const value = this.value();
    return this.multiple() && !Array.isArray(value) ? [] : value;
  });
  protected readonly found = computed(() => {
    const text = this.searchText().trim().toLowerCase();
    return text ? this.items().filter((item) => this.matches(item, text)) : this.items();
  });

  open() {
    this.drawOptions();
    this.select().focus();
    this.select().open();
  }

  getConnectedOverlayOrigin() {
    return this.origin();
  }

  getLabelId() {
    return this.labelId();
  }

  protected drawOptions() {
    if (this.isDrawn()) return;
    this.isDrawn.set(true);
    // The select opens with the next event already, and not without options.
    this.changeDetector.detectChanges();
  }

  protected onOpenedChange(isOpen: boolean) {
    this.searchText.set('');
    if (!isOpen || !this.search()) return;
    this.afterRender(() => {
      // A search box is no part of a list: the list is the element below it.
      const panel = this.select().panel.nativeElement as HTMLElement;
      panel.role = 'presentation';
      for (const name of ['id', 'tabindex', 'aria-multiselectable', 'aria-labelledby'])
        panel.removeAttribute(name);
      // On phones the keyboard would hide the list.
      if (matchMedia('(hover: hover)').matches) this.searchBox()?.nativeElement.focus();
      this.tellActiveOption();
    });
  }

  protected onSearch(text: string) {
    this.searchText.set(text);
    this.afterRender(() => {
      this.select()._keyManager.setFirstItemActive();
      this.tellActiveOption();
    });
  }

  protected onSearchKey(event: KeyboardEvent) {
    // The box stands inside the select, which would take letters and blanks for itself, and the arrows twice.
    event.stopPropagation();
    if (event.key === 'Escape') this.close();
    if (!LIST_KEYS.includes(event.key)) return;
    this.select()._handleKeydown(event);
    this.tellActiveOption();
  }

  protected clearSearch() {
    this.onSearch('');
    this.searchBox()?.nativeElement.focus();
  }

  protected chooseOne(event: MatOptionSelectionChange, item: SelectItem<unknown>) {
    if (event.isUserInput && !this.multiple()) this.chosen.emit(item.value);
  }

  protected chooseMany(found: unknown) {
    if (!this.multiple()) return;
    // The select knows only the options that the search has left.
    const hidden = (this.selection() as unknown[]).filter(
      (value) => !this.found().some((item) => item.value === value),
    );
    const chosen = [...hidden, ...(found as unknown[])];
    const inOrder = this.items()
      .map((item) => item.value)
      .filter((value) => chosen.includes(value));
    this.chosen.emit(inOrder);
    if (this.searchText()) this.searchBox()?.nativeElement.focus();
  }

  private close() {
    this.select().close();
    this.select().focus();
  }

  private matches(item: SelectItem<unknown>, text: string): boolean {
    return [item.viewValue, translate(item.viewValue)].some((label) => label.toLowerCase().includes(text));
  }

  private tellActiveOption() {
    this.activeOption.set(this.select().options.find((option) => option.active)?.id ?? null);
  }

  private afterRender(action: () => void) {
    // One more turn, in which the select takes in its new options.
    afterNextRender(() => queueMicrotask(action), { injector: this.injector });
  }
}
