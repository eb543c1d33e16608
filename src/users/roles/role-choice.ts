import { type Signal, computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { type AbstractControl, FormControl, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { Viewer } from '~/core/session/viewer';
import type { CustomerMember } from '~/models/customer-member';
import { teamItems } from '../names';
import { TeamService } from '../shared/team-service';
import { teamNameControl } from '../team-name-control';
import { canManage, type ChosenRole, isGroupManager } from './roles';
import { UserRoles } from './user-roles';

/**
 * The part of a user's form that chooses their role and, for a new group manager, the group. Create it where `inject()`
 * works. Pass the stored user, or nothing for a new user.
 */
export class RoleChoice {
  private readonly viewer = inject(Viewer);
  private readonly roles = inject(UserRoles);
  private readonly teamService = inject(TeamService);
  private readonly queries = inject(QueryClient);
  private readonly steps = new Steps();

  readonly controls = {
    role: new FormControl<ChosenRole | null>(null, Validators.required),
    team: new FormControl<number | null>(null, Validators.required),
    teamName: teamNameControl(),
  };
  readonly teams = query(() => this.teamService.teams);
  readonly teamItems = computed(() => teamItems(this.teams.data()));

  private readonly chosen = toSignal(this.controls.role.valueChanges);
  readonly isOffered = computed(() => {
    const user = this.user();
    return this.viewer.accountType() !== 'regular' && (!user || canManage(this.viewer, user));
  });
  /** Whether to offer user types. Employers have no properties to group, so they only turn old managers into admins. */
  readonly hasManagers = computed(() => {
    const user = this.user();
    return this.viewer.accountType() !== 'employer' || (!!user && isGroupManager(user.role));
  });
  private readonly needsTeam = computed(
    () => this.isOffered() && this.chosen() === 'member' && this.user()?.role !== 'member',
  );
  readonly picksTeam = computed(() => this.needsTeam() && this.teamItems().length > 0);
  readonly namesFirstTeam = computed(() => this.needsTeam() && !this.picksTeam());

  constructor(private readonly user: () => CustomerMember | undefined = () => undefined) {
    countsWhile(this.controls.role, this.isOffered);
    countsWhile(this.controls.team, this.picksTeam);
    countsWhile(this.controls.teamName, this.namesFirstTeam);
    if (!this.hasManagers()) this.controls.role.setValue('admin');
  }

  /** Sends nothing if the role stays as it is. */
  async save(userId: number): Promise<void> {
    if (!this.isOffered() || this.chosen() === this.user()?.role) return;
    if (this.chosen() === 'admin') return this.roles.fulfil(userId, { to: 'becomeAdmin' });
    const picked = this.picksTeam() ? this.controls.team.value : null;
    await this.roles.fulfil(userId, {
      to: 'becomeManager',
      teamId: picked ?? (await this.createFirstTeam()),
    });
  }

  private async createFirstTeam(): Promise<number> {
    const name = this.controls.teamName.value.trim();
    const { id } = await this.steps.create(
      `team ${name}`,
      () => this.teamService.createTeam({ name }),
      // Finds the new group by its name: there was no group before.
      async () => (await this.queries.fetch(this.teamService.teams, 0)).find((team) => team.name === name),
    );
    // From now on the account has a group, so the form offers a choice of groups.
    this.controls.team.setValue(id);
    return id;
  }
}

/** Disables a hidden field, so that it does not hold up its form. */
function countsWhile(control: AbstractControl, isShown: Signal<boolean>): void {
  effect(() => {
    if (isShown() !== control.enabled) untracked(() => (isShown() ? control.enable() : control.disable()));
  });
}
