import { Component, computed, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { pressAction } from '~/core/util/press-action';
import { propertyTitle } from '~/properties/shared/property-names';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { teamItems } from '../names';
import { PageWays } from '../page-ways';
import { PendingBills } from '../pending-bills';
import { TeamService } from '../shared/team-service';

/** Adds a property to a group. Parameter: `teamId`, the group that is chosen at first and opened afterwards. */
@Component({
  selector: 'app-add-property-to-team-page',
  imports: [
    ButtonComponent,
    CardComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    SelectComponent,
  ],
  templateUrl: './add-property-to-team-page.html',
})
export class AddPropertyToTeamPage {
  private readonly client = inject(ClientService);
  private readonly teamService = inject(TeamService);
  private readonly pendingBills = inject(PendingBills);
  private readonly ways = new PageWays();
  private readonly teamId = inject(PageParams).get<number>('teamId') ?? null;

  protected readonly teams = query(() => this.teamService.teams);
  protected readonly properties = query(() => this.client.properties);
  protected readonly loading = together(this.teams, this.properties);
  protected readonly teamItems = computed(() => teamItems(this.teams.data()));
  protected readonly propertyItems = computed(() =>
    (this.properties.data() ?? []).map((property) => ({
      value: property.id,
      viewValue: propertyTitle(property),
      isName: true,
    })),
  );

  protected readonly form = new FormGroup({
    team: new FormControl(this.teamId, Validators.required),
    property: new FormControl<number | null>(null, Validators.required),
  });
  protected readonly submission = new Submission(this.form);

  protected readonly addPropertyToTeam = pressAction(async () => {
    const { team, property } = this.form.value;
    if (!this.submission.check() || !team || !property) return;
    const refusal =
      'This property has pending invoices associated with it. Please complete the invoices before adding it to a group.';
    if (await this.pendingBills.forbid([property], refusal)) return;
    await this.teamService.addAddressesToTeam({ account_team_id: team, address_ids: String(property) });
    await this.ways.toTeam(this.teamId ?? team);
  }, 5000);
}
