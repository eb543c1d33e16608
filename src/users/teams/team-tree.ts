import type { AccountTeam } from '~/models/account-team';

export interface TeamNode {
  /** Unique: a search can show a group as a match, and again below another match. */
  key: string;
  team: AccountTeam;
  children: TeamTreeNode[];
}

/** "Add Sub-Group": the only child of a group without sub-groups, if the person may add one. */
export interface AddSubteamNode {
  key: string;
  parentTeamId: number;
}

export type TeamTreeNode = TeamNode | AddSubteamNode;

/** The tree from the top groups or, if `search` has at least two characters, from the groups whose names contain it. */
export function buildTeamTree(teams: readonly AccountTeam[], search = '', offersAdding = true): TeamNode[] {
  const subteams = new Map<unknown, AccountTeam[]>();
  for (const team of teams.toReversed()) {
    const siblings = subteams.get(team.parent_team_id);
    if (siblings) siblings.push(team);
    else subteams.set(team.parent_team_id, [team]);
  }

  const nodeOf = (team: AccountTeam, top: AccountTeam): TeamNode => {
    const key = `${top.id}/${team.id}`;
    // Stops at `top`: with one parent per group, every cycle leads back to it.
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
