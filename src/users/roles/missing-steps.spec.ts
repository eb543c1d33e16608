import type { UserRole } from '~/models/user-role';
import { missingSteps, type Step, type Wish } from './missing-steps';

it.each<[UserRole, number[], Wish, Step[]]>([
  ['admin', [], { to: 'becomeManager', teamId: 1 }, [{ join: 1 }, { role: 'member' }]],
  ['admin', [1], { to: 'becomeManager', teamId: 1 }, [{ role: 'member' }]],
  [
    'member',
    [1, 2],
    { to: 'becomeAdmin' },
    [{ removeMembership: 101 }, { removeMembership: 102 }, { role: 'admin' }],
  ],
  ['admin', [], { to: 'joinTeam', teamId: 1 }, [{ role: 'member' }, { join: 1 }]],
  ['member', [2], { to: 'joinTeam', teamId: 1 }, [{ join: 1 }]],
  ['member', [1], { to: 'leaveLastTeam', teamId: 1 }, [{ removeMembership: 101 }, { role: 'admin' }]],
  ['member', [], { to: 'leaveLastTeam', teamId: 1 }, [{ role: 'admin' }]],
  // The user has joined another group since the question: nobody becomes an admin by surprise.
  ['member', [1, 2], { to: 'leaveLastTeam', teamId: 1 }, [{ removeMembership: 101 }]],
  ['member', [1], { to: 'leaveTeam', teamId: 1 }, [{ removeMembership: 101 }]],
])('role %s, groups %j: finds the requests that are missing for %j', (role, teams, wish, steps) => {
  const memberships = teams.map((team_id) => ({ name: '', team_id, team_member_id: 100 + team_id }));
  expect(missingSteps(role, memberships, wish)).toEqual(steps);
});
