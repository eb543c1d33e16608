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
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { MAT_FORM_FIELD } from '@angular/material/form-field';
import type { MatOptionSelectionChange } from '@angular/material/core';
import { MatOption, MatSelect, MatSelectTrigger } from '@angular/material/select';
import { closeOnBack } from '~/core/navigation/close-on-back';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SelectItem } from '~/models/select-item';
import { ImageComponent } from '../image/image-component';
import type { ChoiceField } from './choice-field';
import { isTouch } from './is-touch';
import { labelOf } from './label-of';
import { matchesSearch } from './matches-search';

/** Keys that work on the list while the focus is in its search box. */
const LIST_KEYS = ['ArrowDown', 'ArrowUp', 'PageDown', 'PageUp', 'Enter', 'Tab'];
const OPENING_KEYS = ['ArrowDown', 'ArrowUp'];
const SCROLLING_KEYS = ['ArrowLeft', 'ArrowRight', 'PageDown', 'PageUp', 'Home', 'End'];

/** The drop-down list of the choice fields: Material's select with a search box on top of long lists. */
@Component({
  selector: 'vesk-choice',
  imports: [ImageComponent, MatOption, MatSelect, MatSelectTrigger, TranslatePipe],
  templateUrl: './choice-component.html',
  styleUrl: './choice-component.scss',
  // Styles the list outside this element, too.
  encapsulation: ViewEncapsulation.None,
  host: { '(focusin)': 'prepare()', '(pointerenter)': 'prepare()', '(pointerdown)': 'prepare()' },
  // The select takes its place and label from the form field around it: here, from this component.
  viewProviders: [{ provide: MAT_FORM_FIELD, useExisting: forwardRef(() => ChoiceComponent) }],
})
export class ChoiceComponent {
  readonly field = input.required<ChoiceField>();
  /** The list opens under this element, and is at least as wide. */
  readonly origin = input<HTMLElement>();

  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly injector = inject(Injector);
  private readonly select = viewChild.required(MatSelect);
  private readonly searchBox = viewChild<ElementRef<HTMLInputElement>>('searchBox');
  private readonly isOpen = signal(false);

  protected readonly labelOf = labelOf;
  protected readonly searchText = signal('');
  protected readonly activeOption = signal<string | null>(null);
  /**
   * The width of the list, null until the person approaches the field. The options are drawn only then: a page may hold
   * dozens of long lists.
   */
  protected readonly width = signal<number | null>(null);
  protected readonly selection = computed(() => {
    const value = this.field().innerValue();
    return this.field().multiple() && !Array.isArray(value) ? [] : value;
  });
  protected readonly found = computed(() =>
    this.field()
      .options()
      .filter((item) => matchesSearch(item, this.searchText())),
  );

  constructor() {
    closeOnBack(this.isOpen, () => this.close());
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    host.addEventListener('keydown', (event) => this.onClosedKey(event), { capture: true });
  }

  open() {
    this.prepare();
    this.select().focus();
    this.select().open();
  }

  getConnectedOverlayOrigin() {
    return new ElementRef(this.origin());
  }

  getLabelId() {
    return this.field().hasLabel() ? this.field().labelId() : null;
  }

  protected prepare() {
    const origin = this.origin();
    // Waits for the inputs if the pointer is over this element from the start.
    if (!origin) return;
    // Wide enough to read, even under a small box.
    const width = Math.max(200, origin.offsetWidth);
    if (width === this.width()) return;
    this.width.set(width);
    // Draws the options now: the select may open with the next event, but not without options.
    this.changeDetector.detectChanges();
  }

  protected onOpenedChange(isOpen: boolean) {
    this.isOpen.set(isOpen);
    this.searchText.set('');
    if (!isOpen) return;
    // If nothing is chosen, marks no option: Tab would choose it.
    if (!this.field().multiple() && this.select().empty) this.select()._keyManager.setActiveItem(-1);
    if (!this.field().hasSearch()) return;
    this.afterRender(() => {
      // Somebody quick has already chosen an option, which closes the list.
      if (!this.select().panelOpen) return;
      // Screen readers expect no search box in a list, so only the element below the box is the list.
      const panel = this.select().panel.nativeElement as HTMLElement;
      panel.role = 'presentation';
      for (const name of ['id', 'tabindex', 'aria-multiselectable', 'aria-labelledby'])
        panel.removeAttribute(name);
      if (!isTouch()) this.searchBox()?.nativeElement.focus();
      this.tellActiveOption();
    });
  }

  protected onSearch(text: string) {
    this.searchText.set(text);
    // Draws the found options now: the next key may be Enter already.
    this.changeDetector.detectChanges();
    queueMicrotask(() => {
      this.select()._keyManager.setFirstItemActive();
      this.tellActiveOption();
    });
  }

  protected onSearchKey(event: KeyboardEvent) {
    // Keeps the key from the select around the box: it would take letters and blanks for itself, and the arrows twice.
    event.stopPropagation();
    // Enter must not send the form around the field.
    if (event.key === 'Enter') event.preventDefault();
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
    if (event.isUserInput && !this.field().multiple()) this.field().choose(item.value);
  }

  protected chooseMany(found: unknown) {
    if (!this.field().multiple()) return;
    // Chosen options that the search hides stay chosen, though the select does not know them.
    const hidden = (this.selection() as unknown[]).filter(
      (value) => !this.found().some((item) => item.value === value),
    );
    const chosen = [...hidden, ...(found as unknown[])];
    const inOrder = this.field()
      .options()
      .map((item) => item.value)
      .filter((value) => chosen.includes(value));
    this.field().choose(inOrder);
    if (this.searchText()) this.searchBox()?.nativeElement.focus();
  }

  /**
   * Keeps arrow and paging keys from the closed select: it would choose an option with them, and pages act on each
   * choice at once. Up and down open the list instead.
   */
  private onClosedKey(event: KeyboardEvent) {
    if (this.select().panelOpen || this.field().multiple()) return;
    if (![...OPENING_KEYS, ...SCROLLING_KEYS].includes(event.key)) return;
    event.stopPropagation();
    if (!OPENING_KEYS.includes(event.key)) return;
    event.preventDefault();
    this.open();
  }

  private close() {
    this.select().close();
    this.select().focus();
  }

  private tellActiveOption() {
    const id = this.select().options.find((option) => option.active)?.id ?? null;
    this.activeOption.set(id);
    // Shows an option that the select has left under the search box.
    if (id) document.getElementById(id)?.scrollIntoView({ block: 'nearest' });
  }

  private afterRender(action: () => void) {
    // Waits one turn longer, in which the select takes in its new options.
    afterNextRender(() => queueMicrotask(action), { injector: this.injector });
  }
}
