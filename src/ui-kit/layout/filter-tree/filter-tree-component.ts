import { booleanAttribute, Component, ElementRef, inject, input, model, output, signal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../../elements/image/image-component';
import { PopoverComponent } from '../popover/popover-component';
import { applyFilterChange, type FilterChange, type FilterGroup, type FilterSelection } from './filter-group';
import { FilterRowsComponent } from './filter-rows-component';

/**
 * The button "Filter" and its menu: groups that unfold into check boxes. A group without items is left out.
 * `vesk-filter-chips` shows the same selection.
 *
 *     <vesk-filter-tree [groups]="groups()" [(selection)]="filters" />
 *     <vesk-filter-chips headerChips [groups]="groups()" [(selection)]="filters" />
 */
@Component({
  selector: 'vesk-filter-tree',
  imports: [FilterRowsComponent, ImageComponent, PopoverComponent, TranslatePipe],
  templateUrl: './filter-tree-component.html',
  styleUrl: './filter-tree-component.scss',
})
export class FilterTreeComponent<Key extends string, Selection extends FilterSelection<Key>> {
  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly groups = input.required<readonly FilterGroup<Key>[]>();
  readonly selection = model.required<Selection>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /** What was ticked or unticked, reported after the new selection. */
  readonly changed = output<FilterChange<Key>>();

  protected readonly isOpen = signal(false);

  protected change(change: FilterChange<Key>): void {
    this.selection.set(applyFilterChange(this.selection(), change));
    this.changed.emit(change);
  }
}
