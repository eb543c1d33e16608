import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { missingRecord } from '~/core/http/api-error';
import { HttpClientService } from '~/core/http/http-client-service';
import { Viewer } from '~/core/session/viewer';
import type { AccountTeam, AccountTeamMember } from '~/models/account-team';
import { changeUsersAndTeams } from '../change-users-and-teams';
import { type SmsForwardingPage, type SmsForwardingText, smsForwardingText } from './sms-forwarding-text';

interface TeamProperty {
  account_team_id: number;
  /** The id of one property, as text. */
  address_ids: string;
}

const TEN_MINUTES = 600_000;

/** The account's groups, which the back end calls teams, with their members and properties. */
@Injectable({ providedIn: 'root' })
export class TeamService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly viewer = inject(Viewer);

  readonly teams: QuerySource<AccountTeam[]> = {
    key: ['teams'],
    fetch: () =>
      this.http.get('api/v1/customer/account-teams?includes=team_members,addresses,account_team_members'),
    keep: TEN_MINUTES,
  };

  getTeams(): Promise<AccountTeam[]> {
    return this.queries.fetch(this.teams);
  }

  getTeamMembersForTeam(teamId: number): Promise<AccountTeamMember[]> {
    return this.http.get(api`api/v1/customer/account-team-members?account_team_id=${teamId}`);
  }

  createTeam(team: { name: string; parent_team_id?: number }): Promise<Pick<AccountTeam, 'id' | 'name'>> {
    return this.write(this.http.post('api/v1/customer/account-teams', team));
  }

  editTeam(id: number, team: { name: string; parent_team_id: number | null }): Promise<unknown> {
    return this.write(this.http.put(api`api/v1/customer/account-teams/${id}`, team));
  }

  /** Renames or moves a group. The back end always wants both name and parent. */
  async changeTeam(id: number, change: { name: string } | { parent_team_id: number }): Promise<void> {
    const team = (await this.queries.fetch(this.teams, 0)).find((each) => each.id === id);
    if (!team) throw missingRecord();
    await this.editTeam(id, { name: team.name, parent_team_id: team.parent_team_id || null, ...change });
  }

  deleteTeam(id: number): Promise<unknown> {
    return this.write(this.http.delete(api`api/v1/customer/account-teams/${id}`));
  }

  addUserToTeam(
    membership: Pick<AccountTeamMember, 'customer_member_id' | 'customer_account_team_id' | 'role'>,
  ): Promise<AccountTeamMember> {
    return this.write(this.http.post('api/v1/customer/account-team-members', membership));
  }

  editTeamMember(membershipId: number, change: Pick<AccountTeamMember, 'role'>): Promise<AccountTeamMember> {
    return this.write(this.http.put(api`api/v1/customer/account-team-members/${membershipId}`, change));
  }

  removeUserFromTeam(membershipId: number): Promise<unknown> {
    return this.write(this.http.delete(api`api/v1/customer/account-team-members/${membershipId}`));
  }

  addAddressesToTeam(property: TeamProperty): Promise<unknown> {
    return this.write(this.http.post('api/v1/customer/account-team-addresses/add', property));
  }

  removeAddressesFromTeam(property: TeamProperty): Promise<unknown> {
    return this.write(this.http.post('api/v1/customer/account-team-addresses/remove', property));
  }

  /** Says whether chats are forwarded by SMS, and why, in the words of this page. */
  async getSMSForwardingText(page: SmsForwardingPage, force = false): Promise<SmsForwardingText | undefined> {
    const hasMembers = await this.getHasTeamsWithMembers(force);
    return smsForwardingText(page, { hasMembers, isRental: this.viewer.isRental() });
  }

  async getHasTeamsWithMembers(force = false): Promise<boolean> {
    const teams = await this.queries.fetch(this.teams, force ? 0 : TEN_MINUTES);
    return teams.some(({ team_members }) => team_members.length > 0);
  }

  private write<T>(request: Promise<T>): Promise<T> {
    return changeUsersAndTeams(this.queries, request);
  }
}
