import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { CustomerMember } from '~/models/customer-member';
import type { UserRole } from '~/models/user-role';
import { changeUsersAndTeams } from '../change-users-and-teams';

interface UserInfo {
  first_name: string;
  last_name: string;
  email: string;
}

/** The people who sign in to the account. `UserRoles` knows in which order roles and memberships are changed. */
@Injectable({ providedIn: 'root' })
export class UserService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  readonly users: QuerySource<CustomerMember[]> = {
    key: ['users'],
    fetch: () => this.http.get('api/v1/customer/customer-members?includes=team_addresses_permissions'),
  };

  getUsersList(): Promise<CustomerMember[]> {
    return this.queries.fetch(this.users);
  }

  addNewUser(user: UserInfo & { password: string }): Promise<CustomerMember> {
    return this.write(this.http.post('api/v1/customer/customer-members', user));
  }

  async updateUserInfo(
    info: Partial<UserInfo> & { password?: string; phone?: string },
    id: number,
  ): Promise<void> {
    await this.write(this.http.put(api`api/v1/customer/customer-members/${id}`, info));
    // Renews the profile, too: this user may be the one who is signed in.
    this.queries.invalidate(['me'], ['settings']);
  }

  deleteUser(id: number): Promise<unknown> {
    return this.write(this.http.delete(api`api/v1/customer/customer-members/${id}`));
  }

  changeUserRole(id: number, change: { role: UserRole }): Promise<unknown> {
    return this.write(this.http.post(api`api/v1/customer/customer-members/${id}/change-role`, change));
  }

  private write<T>(request: Promise<T>): Promise<T> {
    return changeUsersAndTeams(this.queries, request);
  }
}
