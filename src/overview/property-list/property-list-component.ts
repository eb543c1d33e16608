import { Component, computed, ElementRef, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import type { MapProperty } from '../overview-map/map-property';

/** From how many properties on a search helps more than it takes room. */
const SEARCH_FROM = 8;

/** The properties to choose from. */
@Component({
  selector: 'app-property-list',
  imports: [SearchInputComponent, TranslatePipe],
  templateUrl: './property-list-component.html',
  styleUrl: './property-list-component.scss',
})
export class PropertyListComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly properties = input<readonly MapProperty[]>([]);
  readonly isLoading = input(false);
  readonly isExample = input(false);
  readonly selected = output<number>();

  protected readonly searchText = signal('');
  protected readonly hasSearch = computed(() => !this.isExample() && this.properties().length >= SEARCH_FROM);

  private readonly found = computed(() => {
    const words = this.searchText().trim().toLowerCase();
    return this.properties().filter(({ name, city }) => `${name} ${city}`.toLowerCase().includes(words));
  });
  protected readonly rows = rowsInSight(this.found, { wide: 52, narrow: 56 });

  /** Goes on with the keyboard where a property was left. */
  focusLine(id: number): void {
    this.element.querySelector<HTMLElement>(`[data-id="${id}"]`)?.focus();
  }
}
