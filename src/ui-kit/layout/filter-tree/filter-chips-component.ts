import { Component, computed, input, model, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { hexColor } from '~/core/util/hex-color';
import { ImageComponent } from '../../elements/image/image-component';
import {
  applyFilterChange,
  type FilterChange,
  type FilterGroup,
  type FilterSelection,
  type FilterValue,
} from './filter-group';

/**
 * The ticked values of a `vesk-filter-tree` as chips, group by group. A chip's cross unticks its value. Values that
 * their group does not offer have no chip.
 */
@Component({
  selector: 'vesk-filter-chips',
  imports: [ImageComponent, TranslatePipe],
  templateUrl: './filter-chips-component.html',
  styleUrl: './filter-chips-component.scss',
  host: { '[class.no-chips]': '!chips().length' },
})
export class FilterChipsComponent<Key extends string, Selection extends FilterSelection<Key>> {
  readonly groups = input.required<readonly FilterGroup<Key>[]>();
  readonly selection = model.required<Selection>();
  /** What was ticked or unticked, reported after the new selection. */
  readonly changed = output<FilterChange<Key>>();

  protected readonly chips = computed(() =>
    this.groups().flatMap(({ key, image, items }) =>
      (this.selection()[key] ?? []).flatMap((value) => {
        const item = items.find((item) => item.value === value);
        if (!item) return [];
        return { key, value, name: item.name, image: item.image ?? image, color: hexColor(item.color) };
      }),
    ),
  );

  protected remove(key: Key, value: FilterValue): void {
    const change = { key, value, isTicked: false };
    this.selection.set(applyFilterChange(this.selection(), change));
    this.changed.emit(change);
  }
}
