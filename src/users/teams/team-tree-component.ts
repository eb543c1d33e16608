import { Component, computed, inject, input, signal } from '@angular/core';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageParams } from '~/core/navigation/page-params';
import type { AccountTeam } from '~/models/account-team';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { TeamBranchComponent } from './team-branch-component';
import { buildTeamTree } from './team-tree';

/** The groups as a tree, below a search over their names. */
@Component({
  selector: 'vesk-team-tree',
  imports: [EmptyListComponent, SearchInputComponent, TeamBranchComponent],
  template: `
    <vesk-search-input
      placeholder="Search group"
      [delay]="300"
      [value]="search()"
      (valueChange)="updateSearch($event)"
    />
    @if (nodes().length) {
      <app-team-branch [nodes]="nodes()" [expanded]="expanded()" (expandedChange)="expand($event)" />
    } @else {
      <vesk-empty-list />
    }
  `,
  host: { class: 'fields' },
})
export class TeamTreeComponent {
  readonly teamsList = input.required<readonly AccountTeam[]>();

  private readonly params = inject(PageParams);
  private readonly pages = inject(PageFinder);
  // Keeps the search for people who come back from a group.
  protected readonly search = signal(this.params.get<string>('search') ?? '');
  protected readonly nodes = computed(() =>
    buildTeamTree(this.teamsList(), this.search(), this.pages.offers('add-team')),
  );
  protected readonly expanded = signal(this.params.get<readonly string[]>('expanded') ?? []);

  protected updateSearch(text: string): void {
    if (text === this.search()) return;
    this.search.set(text);
    this.params.set({ search: text });
    this.expand([]);
  }

  protected expand(expanded: readonly string[]): void {
    this.expanded.set(expanded);
    this.params.set({ expanded });
  }
}
