/*
 * Gives the page template the account's groups and a way to add one. The groups come from a query
 * built on the options in `TeamService`, and adding leads to another page through the side panel
 * service. The query is the only data that the class keeps.
 */
import { Component, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { environment } from '~/core/environment/environment';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import { OutsideLinkComponent } from '~/schedule/shared/outside-link-component';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { TeamService } from '../shared/team-service';
import { TeamTreeComponent } from './team-tree-component';

/** The account's groups. */
@Component({
  selector: 'app-teams-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    ForAdminsComponent,
    LoadErrorComponent,
    OutsideLinkComponent,
    PageComponent,
    TeamTreeComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './teams-page.html',
})
export class TeamsPage {
  private readonly teamService = inject(TeamService);
  private readonly panel = inject(RightSidePanelService);

  protected readonly window = inject(WindowService);
  /**
   * False for an empty value as well as for a missing one.
   */
  protected readonly hasHelpCenter = !!environment.help_center;
  /**
   * Spreads the shared options into a new object, so `age: 0` holds for this page alone and
   * `TeamService.teams` stays as it is for its other readers, such as `UserPage`.
   */
  protected readonly teams = query(() => ({ ...this.teamService.teams, age: 0 }));

  protected readonly goToAddTeamPage = () => this.panel.navigateTo('add-team');
}
