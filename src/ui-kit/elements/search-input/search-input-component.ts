import { Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { BoxTextDirective } from '../form-field/box-text-directive';
import { CustomValueAccessor } from '../form-field/custom-value-accessor';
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
export class SearchInputComponent extends CustomValueAccessor<string> {
  readonly placeholder = input('Search...');
  readonly icon = input('assets/svg/search.svg');
  /** For how many ms nothing may be typed before the text is told. Enter and an emptied box tell at once. */
  readonly delay = input(0);
  readonly valueChange = output<string>();

  /** What narrows a list is nothing that a form could lose. */
  protected override readonly enclosingForm = null;
  /** Typed, but not told yet. */
  private readonly waiting = signal<string | null>(null);
  private timer?: ReturnType<typeof setTimeout>;

  protected readonly text = computed(() => this.waiting() ?? String(this.innerValue() ?? ''));

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => this.stopWaiting());
  }

  override writeValue(value: string | null | undefined) {
    this.stopWaiting();
    super.writeValue(value);
  }

  protected search(text: string) {
    this.stopWaiting();
    this.waiting.set(text);
    if (text && this.delay()) this.timer = setTimeout(() => this.tell(), this.delay());
    else this.tell();
  }

  protected tell() {
    const text = this.waiting();
    if (text === null) return;
    this.stopWaiting();
    this.value = text;
    this.touch();
    this.valueChange.emit(text);
  }

  private stopWaiting() {
    clearTimeout(this.timer);
    this.waiting.set(null);
  }
}
