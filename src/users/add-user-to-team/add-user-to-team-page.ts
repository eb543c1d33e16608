import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { nameOf } from '~/core/format/name-of';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { translate } from '~/core/translation/translation-service';
import { PageComponent } from '~/shell/page/page-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { teamItems } from '../names';
import { PageWays } from '../page-ways';
import { canManage } from '../roles/roles';
import { UserRoles } from '../roles/user-roles';
import { TeamService } from '../shared/team-service';
import { UserService } from '../shared/user-service';

/** Adds a user to a group; an admin becomes a group manager by it. Parameters: `userId` or `teamId`, chosen at first. */
@Component({
  selector: 'app-add-user-to-team-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    SelectComponent,
    TextComponent,
  ],
  templateUrl: './add-user-to-team-page.html',
})
export class AddUserToTeamPage {
  private readonly params = inject(PageParams);
  private readonly userService = inject(UserService);
  private readonly teamService = inject(TeamService);
  private readonly roles = inject(UserRoles);
  private readonly viewer = inject(Viewer);
  private readonly ways = new PageWays();

  protected readonly users = query(() => this.userService.users);
  protected readonly teams = query(() => this.teamService.teams);
  protected readonly loading = together(this.users, this.teams);
  protected readonly teamItems = computed(() => teamItems(this.teams.data()));
  protected readonly userItems = computed(() =>
    (this.users.data() ?? [])
      .filter((user) => canManage(this.viewer, user))
      .map((user) => ({
        value: user.id,
        viewValue: translate(user.role === 'admin' ? '{name} (Admin)' : '{name} (Group Member)', {
          name: nameOf(user),
        }),
        isName: true,
      })),
  );

  protected readonly form = new FormGroup({
    user: new FormControl(this.params.get<number>('userId') ?? null, Validators.required),
    team: new FormControl(this.params.get<number>('teamId') ?? null, Validators.required),
  });
  protected readonly submission = new Submission(this.form);

  private readonly chosenUser = toSignal(this.form.controls.user.valueChanges, {
    initialValue: this.form.controls.user.value,
  });
  protected readonly isAdminChosen = computed(
    () => this.users.data()?.find(({ id }) => id === this.chosenUser())?.role === 'admin',
  );

  protected readonly add = this.submission.action(async () => {
    const { user, team } = this.form.value;
    if (!user || !team) return;
    await this.roles.fulfil(user, { to: 'joinTeam', teamId: team });
    await this.ways.toTeam(team);
  });
}
