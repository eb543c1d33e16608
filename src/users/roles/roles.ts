import type { Viewer } from '~/core/session/viewer';
import type { AccountTeam } from '~/models/account-team';
import type { CustomerMember } from '~/models/customer-member';
import type { SelectItem } from '~/models/select-item';
import type { UserRole } from '~/models/user-role';

export type ChosenRole = Exclude<UserRole, 'owner'>;

export const ROLE_ITEMS: SelectItem<ChosenRole>[] = [
  { value: 'admin', viewValue: 'Account Admin' },
  { value: 'member', viewValue: 'Group Manager' },
];

export const isGroupManager = (role: UserRole | undefined): boolean => role !== 'owner' && role !== 'admin';

export function roleLabel(role: UserRole | undefined): string {
  if (isGroupManager(role)) return 'Group Manager';
  return role === 'owner' ? 'Owner' : 'Admin';
}

/** Whether `viewer` may edit the user. Only the owner may edit the owner. */
export const canEdit = (viewer: Viewer, { id, role }: CustomerMember): boolean =>
  viewer.isAdmin() && (role !== 'owner' || id === viewer.userId());

/** Whether to offer deletion and another user type. Nobody does that to themselves or the owner. */
export const canManage = (viewer: Viewer, { id, role }: CustomerMember): boolean =>
  viewer.isAdmin() && role !== 'owner' && id !== viewer.userId();

/** A group that a user is on. */
export interface Membership {
  name: string;
  team_member_id: number;
  team_id: number;
}

export function getTeamsUserIsOn(teams: readonly AccountTeam[], userId: number): Membership[] {
  return teams.flatMap(({ id: team_id, name, team_members }) =>
    team_members
      .filter(({ customer_member_id }) => customer_member_id === userId)
      .map(({ id: team_member_id }) => ({ name, team_member_id, team_id })),
  );
}
