import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, ElementRef, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import type { MapProperty } from '../overview-map/map-property';
import { LinesInSightDirective } from './lines-in-sight-directive';

/** The number of properties from which a search is worth its room. */
const SEARCH_FROM = 8;
/** The longest list that is simply drawn. Only a longer one fetches the code that draws what is in sight. */
const FEW = 40;

/** The properties to choose from. */
@Component({
  selector: 'app-property-list',
  imports: [LinesInSightDirective, NgTemplateOutlet, SearchInputComponent, TranslatePipe],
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

  protected readonly found = computed(() => {
    const words = this.searchText().trim().toLowerCase();
    return this.properties().filter(({ name, city }) => `${name} ${city}`.toLowerCase().includes(words));
  });
  protected readonly isLong = computed(() => this.properties().length > FEW);
  protected readonly firstLines = computed(() => this.found().slice(0, FEW));

  focusLine(id: number): void {
    this.element.querySelector<HTMLElement>(`[data-id="${id}"]`)?.focus();
  }
}
