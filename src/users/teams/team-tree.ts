import type { AccountTeam } from '~/models/account-team';

export interface TeamNode {
  /** A search can show a group twice: found itself, and below another that was found. */
  key: string;
  team: AccountTeam;
  children: TeamTreeNode[];
}

/** "Add Sub-Group": the only child of a group that has no sub-groups, for whoever may add one. */
export interface AddSubteamNode {
  key: string;
  parentTeamId: number;
}

export type TeamTreeNode = TeamNode | AddSubteamNode;

/** The groups at the top with all that is below them; from two characters on, those whose names hold the text. */
export function buildTeamTree(teams: readonly AccountTeam[], search = '', offersAdding = true): TeamNode[] {
  const subteams = new Map<unknown, AccountTeam[]>();
  for (const team of teams.toReversed()) {
    const siblings = subteams.get(team.parent_team_id);
    if (siblings) siblings.push(team);
    else subteams.set(team.parent_team_id, [team]);
  }

  const nodeOf = (team: AccountTeam, top: AccountTeam): TeamNode => {
    const key = `${top.id}/${team.id}`;
    // A group has one parent, so a cycle can only lead back to where the walk began.
    const below = subteams.get(team.id)?.filter((other) => other !== top) ?? [];
    const children = below.map((other) => nodeOf(other, top));
    return {
      key,
      team,
      children: children.length || !offersAdding ? children : [{ key: `${key}/add`, parentTeamId: team.id }],
    };
  };

  const text = search.trim().toLowerCase();
  return teams
    .filter((team) => (text.length < 2 ? !team.parent_team_id : team.name.toLowerCase().includes(text)))
    .map((team) => nodeOf(team, team));
}
