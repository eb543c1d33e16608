import { Component, inject, input, model } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { picture } from '~/ui-kit/elements/image/picture';
import type { AddSubteamNode, TeamNode, TeamTreeNode } from './team-tree';

const mask = (name: string) => `url("${picture(`assets/svg/${name}.svg`).url}")`;

// Plain masks: with three `vesk-image` to a line, a tree of hundreds takes twice as long to draw.
const ICONS = {
  expanded: mask('expand_more'),
  collapsed: mask('chevron_right'),
  properties: mask('home'),
  members: mask('person'),
};

/** A level of the tree of groups, with the levels below expanded groups. */
@Component({
  selector: 'app-team-branch',
  imports: [TranslatePipe],
  templateUrl: './team-branch-component.html',
  styleUrl: './team-branch-component.scss',
})
export class TeamBranchComponent {
  private readonly panel = inject(RightSidePanelService);

  readonly nodes = input.required<readonly TeamTreeNode[]>();
  /** The keys of the expanded nodes of the whole tree. */
  readonly expanded = model.required<readonly string[]>();

  protected readonly icons = ICONS;

  protected isTeam(node: TeamTreeNode): node is TeamNode {
    return 'team' in node;
  }

  protected toggle({ key }: TeamNode): void {
    this.expanded.update((keys) =>
      keys.includes(key) ? keys.filter((other) => other !== key) : [...keys, key],
    );
  }

  protected goToTeamPage({ team }: TeamNode): void {
    void this.panel.navigateTo(`team/${team.id}`);
  }

  protected goToAddSubteam({ parentTeamId }: AddSubteamNode): void {
    void this.panel.navigateTo('add-team', { parentTeamId });
  }
}
