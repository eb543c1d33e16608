import {
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { MatAutocomplete, MatAutocompleteTrigger, MatOption } from '@angular/material/autocomplete';
import { errorMessage } from '~/core/http/api-error';
import { closeOnBack } from '~/core/navigation/close-on-back';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { BoxTextDirective } from '../form-field/box-text-directive';
import { FieldFrameComponent } from '../form-field/field-frame-component';
import { FormField } from '../form-field/form-field';
import { LONGEST_NAME, nameLimitReached } from '../form-field/name-limit';
import type { Suggestion } from './suggestion';

/**
 * A text field with suggestions: all `options` (the page may renew them after each key), only the options that contain
 * the text, or what `searchFunction` finds. The typed text is the value until a suggestion is chosen. It has at most
 * `LONGEST_NAME` characters.
 */
@Component({
  selector: 'vesk-auto-complete',
  imports: [
    BoxTextDirective,
    FieldFrameComponent,
    MatAutocomplete,
    MatAutocompleteTrigger,
    MatOption,
    TranslatePipe,
  ],
  templateUrl: './auto-complete-component.html',
  styleUrl: './auto-complete-component.scss',
  // Styles the list outside this element, too.
  encapsulation: ViewEncapsulation.None,
})
export class AutoCompleteComponent<T extends Suggestion = Suggestion> extends FormField<string> {
  readonly options = input<readonly T[] | null>();
  readonly isToSearchBetweenOptions = input(false, { transform: booleanAttribute });
  readonly searchFunction = input<((text: string) => Promise<readonly T[] | null | undefined>) | null>();
  /** If 0, `showOnFocus` shows all options until something is typed, even if the box holds a text. */
  readonly minSearchLength = input(2);
  readonly searchDebounceTime = input(300);
  /** Shows the list when the box gains the focus, not only once something was typed. */
  readonly showOnFocus = input(false, { transform: booleanAttribute });
  /** For free text: a chosen suggestion puts its `value` into the box, and `display` is only shown in the list. */
  readonly showsValue = input(false, { transform: booleanAttribute });
  /** A suggestion that is chosen from the start. */
  readonly selected = input<T | null>();
  readonly showGoogleIcon = input(false, { transform: booleanAttribute });

  readonly action = output<T>();
  readonly itemSelected = output<T>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly frame = viewChild.required(FieldFrameComponent);
  private readonly trigger = viewChild.required(MatAutocompleteTrigger);
  protected readonly isOpen = signal(false);
  /** The list is as wide as the whole box. */
  protected readonly origin = computed(() => ({ elementRef: this.frame().box() }));

  private readonly found = signal<readonly T[]>([]);
  private readonly chosen = signal<T | null>(null);
  /**
   * Whether something was typed since the box gained the focus or a suggestion was chosen. Losing the focus does not
   * reset this: the list must not change during a press beside the box.
   */
  protected readonly wasTyped = signal(false);
  protected readonly isSearching = signal(false);
  protected readonly longest = LONGEST_NAME;
  private searchTimer?: ReturnType<typeof setTimeout>;

  protected readonly text = computed(() => {
    const value = this.innerValue() ?? '';
    if (this.showsValue()) return value;
    const match = [this.chosen(), ...(this.options() ?? [])].find((option) => option?.value === value);
    return String(match?.display ?? value);
  });
  protected readonly suggestions = computed(() => {
    const isAsked = this.showOnFocus() || this.wasTyped();
    if (!isAsked || this.text().length < this.minSearchLength()) return [];
    if (this.searchFunction()) return this.found();
    const options = this.options() ?? [];
    const isNarrowed = this.wasTyped() || this.minSearchLength() > 0;
    return this.isToSearchBetweenOptions() && isNarrowed
      ? options.filter((option) => contains(option.display, this.text()))
      : options;
  });

  constructor() {
    super();
    closeOnBack(this.isOpen, () => this.trigger().closePanel());
    effect(() => {
      const selected = this.selected();
      if (selected?.value) untracked(() => this.choose(selected));
    });
    inject(DestroyRef).onDestroy(() => clearTimeout(this.searchTimer));
  }

  protected override limitReached(): string | null {
    return nameLimitReached(this.text());
  }

  protected type(text: string) {
    this.value = text;
    this.wasTyped.set(true);
    this.search(text);
  }

  protected choose(suggestion: T) {
    // Drops a search that still runs for the typed text, and the failure of an earlier one.
    this.dropSearch();
    this.isSearching.set(false);
    this.chosen.set(suggestion);
    this.value = suggestion.value;
    this.wasTyped.set(false);
    this.action.emit(suggestion);
    this.itemSelected.emit(suggestion);
  }

  /** Keeps the focus in the box at a press on the scroll bar of the list. */
  protected keepFocus(press: Event) {
    if ((press.target as Element).closest('.vesk-autocomplete-panel')) press.preventDefault();
  }

  /** Sends a new Escape to the panel or modal around the field: the list marks the key as handled even while closed. */
  protected passOn(escape: Event) {
    escape.stopPropagation();
    this.host.dispatchEvent(new KeyboardEvent(escape.type, escape));
  }

  protected readonly displayText = (suggestion: T | string | null) =>
    typeof suggestion === 'string'
      ? suggestion
      : (suggestion?.[this.showsValue() ? 'value' : 'display'] ?? '');

  private search(text: string) {
    const searchFunction = this.searchFunction();
    if (!searchFunction) return;
    this.dropSearch();
    if (text.length < Math.max(1, this.minSearchLength())) {
      this.found.set([]);
      this.isSearching.set(false);
      return;
    }
    const timer = setTimeout(async () => {
      this.isSearching.set(true);
      let found: readonly T[] = [];
      let failure: string | null = null;
      try {
        found = (await searchFunction(text)) ?? [];
      } catch (error) {
        failure = errorMessage(error, 'Search failed. Please try again.');
      }
      // Drops the result of an outdated search.
      if (timer !== this.searchTimer) return;
      this.found.set(found);
      this.actionError.set(failure);
      this.isSearching.set(false);
    }, this.searchDebounceTime());
    this.searchTimer = timer;
  }

  private dropSearch() {
    clearTimeout(this.searchTimer);
    this.searchTimer = undefined;
    this.actionError.set(null);
  }
}

/** "newyork" finds "New York". */
function contains(text: string, part: string): boolean {
  const plain = (words: string) => words.toLowerCase().replace(/\s/g, '');
  return plain(text).includes(plain(part));
}
