import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../../elements/image/image-component';
import { rowsInSight } from '../rows-in-sight/rows-in-sight';
import type { FilterChange, FilterGroup, FilterItem, FilterSelection } from './filter-group';

interface Row<Key extends string> {
  id: string;
  group: FilterGroup<Key>;
  /** The item of the row. The group's own row has none. */
  item?: FilterItem;
}

/** The open menu of `vesk-filter-tree`. A group may hold thousands of items, so only the rows in sight are drawn. */
@Component({
  selector: 'vesk-filter-rows',
  imports: [ImageComponent, TranslatePipe],
  templateUrl: './filter-rows-component.html',
  styleUrl: './filter-rows-component.scss',
})
export class FilterRowsComponent<Key extends string> {
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly groups = input<readonly FilterGroup<Key>[]>([]);
  readonly selection = input.required<FilterSelection<Key>>();
  readonly changed = output<FilterChange<Key>>();

  protected readonly unfolded = signal<readonly Key[]>([]);

  protected readonly allRows = computed(() =>
    this.groups()
      .filter((group) => group.items.length)
      .flatMap((group): Row<Key>[] => [
        { id: group.key, group },
        ...(this.unfolded().includes(group.key) ? group.items : []).map((item) => ({
          id: `${group.key}:${item.value}`,
          group,
          item,
        })),
      ]),
  );
  protected readonly rows = rowsInSight(this.allRows, { wide: 34, narrow: 44, scrollArea: () => this.host });

  protected toggle(key: Key, row: Element): void {
    this.unfolded.update((keys) =>
      keys.includes(key) ? keys.filter((other) => other !== key) : [...keys, key],
    );
    // Scrolls to the unfolded items, which may lie below the edge of the menu.
    if (this.unfolded().includes(key)) afterNextRender(() => this.scrollTo(row), { injector: this.injector });
  }

  protected isTicked({ key }: FilterGroup<Key>, { value }: FilterItem): boolean {
    return this.selection()[key]?.includes(value) ?? false;
  }

  private scrollTo(row: Element): void {
    this.host.scrollTop += row.getBoundingClientRect().top - this.host.getBoundingClientRect().top;
  }
}
