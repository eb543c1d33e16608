import type { AccountTeam } from '~/models/account-team';
import { buildTeamTree, type TeamTreeNode } from './team-tree';

const teams = (
  [
    ['West', null],
    ['Coast', 1],
    ['Hills', 1],
    ['East', 0],
    ['Lost Coast', 99],
    ['Loop', 7],
    ['Back', 6],
  ] as const
).map(([name, parent_team_id], index): AccountTeam =>
  Object.freeze({ id: index + 1, name, parent_team_id, address_ids: [], addresses: [], team_members: [] }),
);

const outline = (nodes: TeamTreeNode[]): string =>
  nodes
    .map((node) =>
      'team' in node ? `${node.team.name}(${outline(node.children)})` : `+${node.parentTeamId}`,
    )
    .join(' ');

it.each([
  ['', 'West(Hills(+3) Coast(+2)) East(+4)'],
  ['h', 'West(Hills(+3) Coast(+2)) East(+4)'],
  ['COA ', 'Coast(+2) Lost Coast(+5)'],
  ['loop', 'Loop(Back(+7))'],
])('builds the tree for the search "%s"', (search, expected) => {
  expect(outline(buildTeamTree(teams, search))).toBe(expected);
});
