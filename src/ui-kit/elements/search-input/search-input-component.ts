import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { BoxTextDirective } from '../form-field/box-text-directive';
import { CustomValueAccessor } from '../form-field/custom-value-accessor';
import { ImageComponent } from '../image/image-component';

/**
 * The search box of lists and headers. It tells every change at once; pages that search the back end wait
 * themselves. The classes "header-search" and "desktop-header-field" make it small enough for a header.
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
  readonly valueChange = output<string>();

  protected readonly text = computed(() => String(this.innerValue() ?? ''));

  protected search(text: string) {
    this.value = text;
    this.touch();
    this.valueChange.emit(text);
  }
}
