/*
 * Shows one user, picked by an id from the page parameters, with the actions open to the viewer.
 * One query supplies users and another supplies groups; the computed values derive role, rights
 * and memberships from them and follow when data arrives. Without a user record, the rights count
 * as false. Editing and opening a group go straight to the panel, while removing and deleting go
 * through `questions` first.
 */
import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { nameOf } from '~/core/format/name-of';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { WindowService } from '~/core/window/window-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { TelephonePipe } from '~/ui-kit/layout/pipes/telephone-pipe';
import { propertyNamesOf } from '../names';
import { PageQuestions } from '../page-questions';
import { PageWays } from '../page-ways';
import { RemoveButtonComponent } from '../remove-button-component';
import {
  canEdit,
  canManage,
  getTeamsUserIsOn,
  isGroupManager,
  type Membership,
  roleLabel,
} from '../roles/roles';
import { recordOf } from '../shared/record-of';
import { TeamService } from '../shared/team-service';
import { UserService } from '../shared/user-service';

/** A user, with their groups and the properties that they see. Parameter: `userId`. */
@Component({
  selector: 'app-user-page',
  imports: [
    CardComponent,
    DividerComponent,
    ErrorMessageComponent,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    RemoveButtonComponent,
    TelephonePipe,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './user-page.html',
  styleUrl: '../sections.scss',
})
export class UserPage {
  private readonly userService = inject(UserService);
  private readonly teamService = inject(TeamService);
  protected readonly viewer = inject(Viewer);
  private readonly panel = inject(RightSidePanelService);
  private readonly ways = new PageWays();

  protected readonly window = inject(WindowService);
  protected readonly inPanel = inject(IN_PANEL);
  protected readonly questions = new PageQuestions();
  protected readonly nameOf = nameOf;
  protected readonly roleLabel = roleLabel;

  /**
   * Field initializers run from top to bottom: `ways` has to exist before this line, and `user`
   * below needs the id. It is read once per page instance.
   */
  private readonly id = this.ways.requireId('userId');
  protected readonly user = recordOf(
    query(() => this.userService.users),
    this.id,
  );
  protected readonly teams = query(() => this.teamService.teams);

  /** A group manager is not told the role of somebody outside their groups. */
  private readonly role = computed(() => this.user.data()?.role);
  /**
   * Needs both a known role and a viewer whose account type is not `regular`. A user without a
   * role gives false for every viewer.
   */
  protected readonly showsRole = computed(() => !!this.role() && this.viewer.accountType() !== 'regular');
  /**
   * The record is checked first, so `canEdit` is not called while the query has no data.
   */
  protected readonly offersEditing = computed(() => {
    const user = this.user.data();
    return !!user && canEdit(this.viewer, user);
  });
  protected readonly isManaged = computed(() => {
    const user = this.user.data();
    return !!user && canManage(this.viewer, user);
  });
  /**
   * Null means that there is no record, no role or no group manager; a list comes back for group
   * managers only.
   */
  protected readonly userAddresses = computed(() => {
    const user = this.user.data();
    return user?.role && isGroupManager(user.role) ? propertyNamesOf(user) : null;
  });
  /**
   * Missing group data counts as an empty list, so the template can read this before the query has
   * finished.
   */
  protected readonly teamsUserIsOn = computed(() => getTeamsUserIsOn(this.teams.data() ?? [], this.id));
  /**
   * True for exactly one membership. Zero, which is also the count before the groups arrive, gives
   * false.
   */
  private readonly isOnOneTeam = computed(() => this.teamsUserIsOn().length === 1);

  protected open(path: 'edit-user' | 'add-user-to-team'): void {
    void this.panel.navigateTo(path, { userId: this.id });
  }

  /**
   * The id is part of the path here, as the route is `team/:teamId`. The paths in `open` have no
   * such segment and get the user's id as a value.
   */
  protected openTeam({ team_id }: Membership): void {
    void this.panel.navigateTo(`team/${team_id}`);
  }

  /**
   * The number of memberships decides which question is asked. In groups 4 and 9, leaving 4 is a
   * count of two and goes to `leaveTeam`; in group 4 alone it goes to `leaveLastTeam`, whose text
   * warns of the new user type. The group's `name` is renamed to `group` because `name` holds the
   * user's.
   */
  protected removeFromTeam({ team_id, name: group }: Membership): Promise<void> {
    const name = nameOf(this.user.data());
    return this.isOnOneTeam()
      ? this.questions.leaveLastTeam(this.id, team_id, {
          body: 'Removing a group manager from all groups will change their user type to admin. This means they will see all properties and users.',
        })
      : this.questions.leaveTeam(this.id, team_id, {
          title: 'Remove From Group?',
          body: translate('Are you sure you want to remove {name} from {group}?', { name, group }),
          isDestructive: true,
        });
  }

  /**
   * Leaves for the list only if `deleteUser` reports a deletion; otherwise the page stays open on
   * the same user.
   */
  protected async delete(): Promise<void> {
    const name = nameOf(this.user.data());
    const isDeleted = await this.questions.deleteUser(this.id, {
      title: translate('Delete {name}?', { name }),
      body: translate('They can no longer sign in to this account.'),
    });
    if (isDeleted) await this.ways.toList('users');
  }
}
