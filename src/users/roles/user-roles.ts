import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { missingRecord } from '~/core/http/api-error';
import { TeamService } from '../shared/team-service';
import { UserService } from '../shared/user-service';
import { missingSteps, type Step, type Wish } from './missing-steps';
import { getTeamsUserIsOn } from './roles';

/** Changes a user's role and groups together: `await this.roles.fulfil(user.id, { to: 'joinTeam', teamId })`. */
@Injectable({ providedIn: 'root' })
export class UserRoles {
  private readonly queries = inject(QueryClient);
  private readonly userService = inject(UserService);
  private readonly teamService = inject(TeamService);

  /** Starts from what is stored now, so that another try after a failure repeats nothing. */
  async fulfil(userId: number, wish: Wish): Promise<void> {
    const [users, teams] = await Promise.all([
      this.queries.fetch(this.userService.users, 0),
      this.queries.fetch(this.teamService.teams, 0),
    ]);
    const user = users.find(({ id }) => id === userId);
    if (!user) throw missingRecord();
    for (const step of missingSteps(user.role, getTeamsUserIsOn(teams, userId), wish)) {
      await this.send(userId, step);
    }
  }

  private send(userId: number, step: Step): Promise<unknown> {
    if ('role' in step) return this.userService.changeUserRole(userId, step);
    if ('removeMembership' in step) return this.teamService.removeUserFromTeam(step.removeMembership);
    return this.teamService.addUserToTeam({
      customer_member_id: userId,
      customer_account_team_id: step.join,
      role: 'manage',
    });
  }
}
