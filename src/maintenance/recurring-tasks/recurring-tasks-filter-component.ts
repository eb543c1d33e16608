import { Component, computed, inject, input, model, output } from '@angular/core';
import { WindowService } from '~/core/window/window-service';
import type { Address } from '~/models/address';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { FilterChipsComponent } from '~/ui-kit/layout/filter-tree/filter-chips-component';
import { FilterTreeComponent } from '~/ui-kit/layout/filter-tree/filter-tree-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { propertyGroup } from '../task-filters';

export interface PlanFilters {
  property: readonly number[];
}

/** The header of the list of plans. */
@Component({
  selector: 'vesk-recurring-tasks-filter',
  imports: [
    FilterChipsComponent,
    FilterTreeComponent,
    PageHeaderComponent,
    SearchInputComponent,
    SmallButtonComponent,
  ],
  template: `
    @let isWide = window.isDesktopRes;
    <vesk-page-header
      title="Recurring Maintenance"
      canGoBack
      [customBack]="isWide ? 'maintenance' : null"
      [reloading]="reloading()"
    >
      <vesk-search-input class="header-search" placeholder="Search" [delay]="300" [(value)]="search" />
      <vesk-filter-tree
        [groups]="groups()"
        [disabled]="!isWide && !loaded()"
        [(selection)]="selectedFilters"
      />
      <vesk-small-button
        headerAction
        primary
        image="assets/svg/add.svg"
        [text]="isWide ? 'Add Recurring Maintenance' : 'Add'"
        [disabled]="!isWide && !loaded()"
        (buttonClick)="addTask.emit()"
      />
      <vesk-filter-chips headerChips [groups]="groups()" [(selection)]="selectedFilters" />
    </vesk-page-header>
  `,
})
export class RecurringTasksFilterComponent {
  protected readonly window = inject(WindowService);

  readonly loaded = input(false);
  readonly reloading = input(false);
  readonly addresses = input<readonly Address[]>();
  readonly search = model('');
  readonly selectedFilters = model.required<PlanFilters>();
  readonly addTask = output();

  protected readonly groups = computed(() => [propertyGroup('property', this.addresses() ?? [])]);
}
