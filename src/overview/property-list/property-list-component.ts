import { Component, computed, ElementRef, inject, input, output } from '@angular/core';
import type { Query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import type { PropertyFilter } from '../property-filter';

/** From how many properties on a search helps more than it takes room. */
const SEARCH_FROM = 8;

/** The properties with where things stand at each. Three figures sum them up; pressed, they narrow them down. */
@Component({
  selector: 'app-property-list',
  imports: [SearchInputComponent, TranslatePipe],
  templateUrl: './property-list-component.html',
  styleUrl: './property-list-component.scss',
})
export class PropertyListComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly filter = input.required<PropertyFilter>();
  /** From where the lines come. */
  readonly reads = input.required<Query<unknown>>();
  readonly isExample = input(false);
  readonly selected = output<number>();

  /** Figures that may still change say nothing. */
  protected readonly isKnown = computed(() => !this.reads().pending() && this.reads().data() !== undefined);
  protected readonly hasSearch = computed(
    () => !this.isExample() && this.filter().all().length >= SEARCH_FROM,
  );

  /** Goes on with the keyboard where a property was left. */
  focusLine(id: number): void {
    this.element.querySelector<HTMLElement>(`[data-id="${id}"]`)?.focus();
  }
}
