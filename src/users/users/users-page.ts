/*
 * Lists the account's users, narrows them by a search and opens a user or the form for a new one.
 * Data runs from the query through `found` to `rows`, so each new search text or query result
 * updates the rows. The same class serves the employer portal, where the pages open with other
 * paths and panel options.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { nameOf } from '~/core/format/name-of';
import { PageParams } from '~/core/navigation/page-params';
import { WindowService } from '~/core/window/window-service';
import type { CustomerMember } from '~/models/customer-member';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { PageWays } from '../page-ways';
import { UserService } from '../shared/user-service';
import { UserCardComponent } from './user-card-component';

/** The people who may sign in to the account. The employer portal calls them admins. */
@Component({
  selector: 'app-users-page',
  imports: [
    BottomNavComponent,
    ButtonComponent,
    EmptyListComponent,
    LoadErrorComponent,
    PageHeaderComponent,
    ScrollWrapperComponent,
    SearchInputComponent,
    TextComponent,
    TopNavComponent,
    UserCardComponent,
    WrapperComponent,
  ],
  templateUrl: './users-page.html',
  styleUrl: './users-page.scss',
})
export class UsersPage {
  private readonly userService = inject(UserService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly ways = new PageWays();

  protected readonly window = inject(WindowService);
  /**
   * Read from `ways`, which therefore has to be declared above.
   */
  protected readonly isEmployerPortal = this.ways.isEmployerPortal;
  protected readonly users = query(() => ({ ...this.userService.users, age: 0 }));

  // Keeps the search for people who come back from a user.
  protected readonly search = signal(this.params.get<string>('search') ?? '');
  /**
   * Below two characters the full list is returned as it is, not as a copy. From two on, a name
   * matches wherever the text occurs, regardless of case: "an" finds both "Anna" and "Joan".
   */
  protected readonly found = computed(() => {
    const text = this.search().toLowerCase();
    const users = this.users.data() ?? [];
    return text.length < 2 ? users : users.filter((user) => nameOf(user).toLowerCase().includes(text));
  });
  /**
   * Takes `found` and not `users`, so the rows are chosen after the search has been applied.
   */
  protected readonly rows = rowsInSight(this.found, { wide: 80, narrow: 80 });

  protected readonly add = () =>
    this.isEmployerPortal
      ? this.openBeside('employer-add-new-admin/employer-add-new-admin')
      : this.panel.navigateTo('add-new-user');

  /**
   * The search is stored before the navigation, because a new instance of this page reads its
   * starting text from the same parameter. The employer path has no segment for the id, so
   * `userId` travels as a value there and inside the path otherwise.
   */
  protected open({ id: userId }: CustomerMember): Promise<void> {
    this.params.set({ search: this.search() });
    return this.isEmployerPortal
      ? this.openBeside('employer-edit-admin/employer-edit-admin', { userId })
      : this.panel.navigateTo(`user/${userId}`);
  }

  /**
   * Used for the employer portal only. `values` defaults to an empty object because adding, unlike
   * editing, has no user to pass on.
   */
  private openBeside(path: string, values = {}): Promise<void> {
    return this.panel.navigateTo(path, values, { inPanel: true, only: true });
  }
}
