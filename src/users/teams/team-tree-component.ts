import { Component, computed, input, signal } from '@angular/core';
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
    <vesk-search-input placeholder="Search group" [delay]="300" (valueChange)="updateSearch($event)" />
    @if (nodes().length) {
      <app-team-branch [nodes]="nodes()" [(expanded)]="expanded" />
    } @else {
      <vesk-empty-list />
    }
  `,
  host: { class: 'fields' },
})
export class TeamTreeComponent {
  readonly teamsList = input.required<readonly AccountTeam[]>();

  private readonly search = signal('');
  protected readonly nodes = computed(() => buildTeamTree(this.teamsList(), this.search()));
  protected readonly expanded = signal<readonly string[]>([]);

  protected updateSearch(text: string): void {
    this.search.set(text);
    this.expanded.set([]);
  }
}
