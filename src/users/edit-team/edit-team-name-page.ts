import { Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { trimmed } from '~/core/forms/trimmed';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PageWays } from '../page-ways';
import { recordOf } from '../shared/record-of';
import { TeamService } from '../shared/team-service';
import { teamNameControl } from '../team-name-control';

/** Renames a group. Parameter: `teamId`. */
@Component({
  selector: 'app-edit-team-name-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
  ],
  templateUrl: './edit-team-name-page.html',
})
export class EditTeamNamePage {
  private readonly teamService = inject(TeamService);
  private readonly ways = new PageWays();

  private readonly id = this.ways.requireId('teamId');
  protected readonly team = recordOf(
    query(() => this.teamService.teams),
    this.id,
  );

  protected readonly form = new FormGroup({ name: teamNameControl() });
  protected readonly submission = new Submission(this.form, this.team.data);

  protected readonly save = this.submission.action(async () => {
    await this.teamService.changeTeam(this.id, trimmed(this.form.getRawValue()));
    await this.ways.toTeam(this.id);
  });
}
