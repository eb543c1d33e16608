import { Component, computed, inject, linkedSignal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { query } from '~/core/data/query';
import { SingleCreation } from '~/core/data/single-creation';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { teamItems } from '../names';
import { PageWays } from '../page-ways';
import { TeamService } from '../shared/team-service';
import { teamNameControl } from '../team-name-control';

/** Creates a group. Parameter: `parentTeamId`, for a sub-group. */
@Component({
  selector: 'app-add-team-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    SelectComponent,
  ],
  templateUrl: './add-team-page.html',
})
export class AddTeamPage {
  private readonly params = inject(PageParams);
  private readonly teamService = inject(TeamService);
  private readonly ways = new PageWays();

  protected readonly teams = query(() => this.teamService.teams);
  protected readonly parentItems = computed(() => teamItems(this.teams.data()));
  /** Whether reading the groups has ever failed. The form then works without them. */
  protected readonly hasFailed = linkedSignal<unknown, boolean>({
    source: this.teams.error,
    computation: (error, previous) => !!error || !!previous?.value,
  });

  protected readonly form = new FormGroup({
    teamName: teamNameControl(),
    parentTeam: new FormControl(this.params.get<number>('parentTeamId') ?? null),
  });
  protected readonly submission = new Submission(this.form);
  private readonly creation = new SingleCreation(this.teamService.teams, (team) => [
    team.name,
    team.parent_team_id || null,
  ]);

  protected readonly addTeam = this.submission.action(async () => {
    const { teamName, parentTeam } = this.form.getRawValue();
    const team = { name: teamName.trim(), ...(parentTeam && { parent_team_id: parentTeam }) };
    await this.creation.save([team.name, parentTeam], { create: () => this.teamService.createTeam(team) });
    await this.ways.toList('teams');
  });
}
