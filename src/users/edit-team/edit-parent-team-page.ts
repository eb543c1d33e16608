import { Component, computed, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { teamItems } from '../names';
import { PageWays } from '../page-ways';
import { recordOf } from '../shared/record-of';
import { TeamService } from '../shared/team-service';

/** Moves a group below another. The back end refuses a move below its own sub-groups. Parameter: `teamId`. */
@Component({
  selector: 'app-edit-parent-team-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    SelectComponent,
  ],
  templateUrl: './edit-parent-team-page.html',
})
export class EditParentTeamPage {
  private readonly teamService = inject(TeamService);
  private readonly ways = new PageWays();

  private readonly id = this.ways.requireId('teamId');
  private readonly teams = query(() => this.teamService.teams);
  protected readonly team = recordOf(this.teams, this.id);
  protected readonly parentItems = computed(() =>
    teamItems(this.teams.data()?.filter(({ id }) => id !== this.id)),
  );

  protected readonly form = new FormGroup({ parent_team_id: new FormControl<number | null>(null) });
  protected readonly submission = new Submission(this.form, this.team.data);

  protected readonly save = this.submission.action(async () => {
    const { parent_team_id } = this.form.value;
    if (!parent_team_id) return;
    await this.teamService.changeTeam(this.id, { parent_team_id });
    await this.ways.toTeam(this.id);
  });
}
