import { Component, computed, effect, inject, viewChild } from '@angular/core';
import { query } from '~/core/data/query';
import { errorMessage, isNotFound } from '~/core/http/api-error';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { AccountTeam, AccountTeamMember, TeamAddress } from '~/models/account-team';
import { propertyTitle } from '~/properties/shared/property-names';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { PageQuestions } from '../page-questions';
import { PageWays } from '../page-ways';
import { PendingBills } from '../pending-bills';
import { RemoveButtonComponent } from '../remove-button-component';
import { getTeamsUserIsOn } from '../roles/roles';
import { recordOf } from '../shared/record-of';
import { TeamService } from '../shared/team-service';
import { TeamBillingComponent } from './team-billing-component';
import { TeamNotificationsComponent } from './team-notifications-component';

/** A group with its members, properties, notifications and card. Parameter: `teamId`. */
@Component({
  selector: 'app-team-page',
  imports: [
    CardComponent,
    ErrorMessageComponent,
    ForAdminsComponent,
    ImageComponent,
    LoadErrorComponent,
    RemoveButtonComponent,
    ScrollWrapperComponent,
    TeamBillingComponent,
    TeamNotificationsComponent,
    TextComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './team-page.html',
  styleUrl: '../sections.scss',
})
export class TeamPage {
  private readonly teamService = inject(TeamService);
  private readonly pendingBills = inject(PendingBills);
  protected readonly viewer = inject(Viewer);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);
  private readonly ways = new PageWays();
  private readonly scroller = viewChild.required(ScrollWrapperComponent);

  protected readonly window = inject(WindowService);
  protected readonly inPanel = inject(IN_PANEL);
  protected readonly questions = new PageQuestions();
  protected readonly propertyTitle = propertyTitle;

  protected readonly id = this.ways.requireId('teamId');
  private readonly teams = query(() => this.teamService.teams);
  protected readonly team = recordOf(this.teams, this.id);
  protected readonly isGone = computed(() => Number.isNaN(this.id) || isNotFound(this.team.error()));
  protected readonly parentTeam = computed(() =>
    this.teams.data()?.find(({ id }) => id === this.team.data()?.parent_team_id),
  );

  constructor() {
    // Scrolls up to the error message: the failed button may be far below.
    effect(() => {
      if (this.questions.error()) this.scroller().scrollTo({ top: 0 });
    });
  }

  protected open(
    path: 'edit-team-name' | 'edit-parent-team' | 'add-user-to-team' | 'add-property-to-team',
  ): void {
    void this.panel.navigateTo(path, { teamId: this.id });
  }

  protected openUser({ customer_member_id }: AccountTeamMember): void {
    void this.panel.navigateTo(`user/${customer_member_id}`);
  }

  protected removeUserFromTeam(member: AccountTeamMember, { name: group }: AccountTeam): Promise<void> {
    const { customer_member_id: userId, customer_member_name: name } = member;
    if (this.isLastTeamOf(member)) {
      return this.questions.leaveLastTeam(userId, this.id, {
        bodyMarkdown:
          'Removing a group manager from all teams will change their user type to __admin__. This means they will see all properties and users.',
      });
    }
    return this.questions.leaveTeam(userId, this.id, {
      title: translate('Remove {name}?', { name }),
      body: translate('Are you sure you want to remove {name} from {group}?', { name, group }),
      isDestructive: true,
    });
  }

  protected async removePropertyFromTeam(property: TeamAddress, { name: group }: AccountTeam): Promise<void> {
    const name = property.address_name || property.address1;
    const refusal =
      'This property has pending invoices. Please complete the invoices before removing it from a group.';
    if (await this.isForbidden([property.id], refusal)) return;
    const body = translate('Are you sure you want to remove {name} from {group}?', { name, group });
    const places = { account_team_id: this.id, address_ids: String(property.id) };
    await this.questions.ask({ title: 'Remove Address?', body, isDestructive: true }, () =>
      this.teamService
        .removeAddressesFromTeam(places)
        .catch((error: unknown) => this.util.showError(errorMessage(error))),
    );
  }

  protected async deleteTeam(): Promise<void> {
    const team = this.team.data();
    if (!team) return;
    const refusal =
      'This group has properties with pending invoices. Please complete the invoices before deleting the group.';
    if (await this.isForbidden(team.address_ids, refusal)) return;
    const n = team.team_members.length;
    const loss =
      n &&
      translate(
        n === 1
          ? 'Its manager will no longer see its properties.'
          : 'Its {n} managers will no longer see its properties.',
        { n },
      );
    const end = translate('The group ends. Its properties stay in your account.');
    const question = {
      title: translate('Delete {name}?', { name: team.name }),
      body: loss ? `${end} ${loss}` : end,
      isDestructive: true,
    };
    const isDeleted = await this.questions.ask(question, () => this.teamService.deleteTeam(this.id));
    if (isDeleted) await this.ways.toList('teams');
  }

  /** Call this before the question, so that nobody confirms what is then refused. */
  private async isForbidden(properties: readonly number[], refusal: string): Promise<boolean> {
    try {
      return await this.pendingBills.forbid(properties, refusal);
    } catch (error) {
      this.util.showError(errorMessage(error));
      return true;
    }
  }

  private isLastTeamOf({ customer_member_id }: AccountTeamMember): boolean {
    return getTeamsUserIsOn(this.teams.data() ?? [], customer_member_id).length === 1;
  }
}
