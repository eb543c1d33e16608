import type { UserRole } from '~/models/user-role';
import type { ChosenRole, Membership } from './roles';

/** What is to change for a user. */
export type Wish =
  | { to: 'becomeAdmin' }
  | { to: 'becomeManager' | 'joinTeam' | 'leaveTeam' | 'leaveLastTeam'; teamId: number };

/** A single request. */
export type Step = { role: ChosenRole } | { join: number } | { removeMembership: number };

/** The requests that a user with this role and these memberships still needs, in the order in which they are sent. */
export function missingSteps(role: UserRole | undefined, memberships: Membership[], wish: Wish): Step[] {
  const become = (wanted: ChosenRole): Step[] => (role === wanted ? [] : [{ role: wanted }]);
  const remove = (some: Membership[]): Step[] =>
    some.map((membership) => ({ removeMembership: membership.team_member_id }));
  if (wish.to === 'becomeAdmin') return [...remove(memberships), ...become('admin')];

  const here = memberships.filter(({ team_id }) => team_id === wish.teamId);
  const join = here.length ? [] : [{ join: wish.teamId }];
  switch (wish.to) {
    case 'becomeManager':
      return [...join, ...become('member')];
    case 'joinTeam':
      return [...become('member'), ...join];
    case 'leaveTeam':
      return remove(here);
    case 'leaveLastTeam':
      // A user who has been added to another group meanwhile stays a group manager.
      return [...remove(here), ...(here.length === memberships.length ? become('admin') : [])];
  }
}
