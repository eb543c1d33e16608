import { Component, computed, DestroyRef, inject, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { BoxTextDirective } from '../form-field/box-text-directive';
import { ImageComponent } from '../image/image-component';

/**
 * The search box of lists and headers. The classes "header-search" and "desktop-header-field"
 * make it small enough for a header.
 */
@Component({
  selector: 'vesk-search-input',
  imports: [BoxTextDirective, ImageComponent, TranslatePipe],
  templateUrl: './search-input-component.html',
  styleUrl: './search-input-component.scss',
  host: { role: 'search' },
})
export class SearchInputComponent {
  readonly placeholder = input('Search...');
  readonly icon = input('assets/svg/search.svg');
  /** How long `valueChange` waits after the last key, in ms. Enter and an emptied box do not wait. */
  readonly delay = input(0);
  /** A plain text, not a form control: the first screen has a search box, and loads no library for forms. */
  readonly value = input('');
  readonly valueChange = output<string>();

  /** The text that the page knows: its own `value`, or the last `valueChange`. */
  private readonly known = linkedSignal(this.value);
  /** The typed text until `valueChange` emits it. Another `value` from the page replaces it. */
  private readonly waiting = linkedSignal<string, string | null>({
    source: this.known,
    computation: () => null,
  });
  private timer?: ReturnType<typeof setTimeout>;

  protected readonly text = computed(() => this.waiting() ?? this.known());

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  protected search(text: string) {
    clearTimeout(this.timer);
    this.waiting.set(text);
    if (text && this.delay()) this.timer = setTimeout(() => this.tell(), this.delay());
    else this.tell();
  }

  protected tell() {
    const text = this.waiting();
    if (text === null) return;
    this.known.set(text);
    this.waiting.set(null);
    this.valueChange.emit(text);
  }
}
