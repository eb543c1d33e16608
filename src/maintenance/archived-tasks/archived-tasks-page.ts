import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { WindowService } from '~/core/window/window-service';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { UserService } from '~/users/shared/user-service';
import { checkedJob } from '../card/card-texts';
import { TaskSuggestionCardComponent } from '../card/task-suggestion-card-component';
import { peopleOf } from '../links/link-entries';
import { openLinkedRecord } from '../open-linked-record';
import { ReportIssueService } from '../shared/report-issue-service';
import { taskPropertyName, taskTitle, urgencyOf } from '../shared/task-words';
import { matchesSearch } from '../task-filters';

/** The archived tasks, for wide windows only. Opens the task `taskId` from the path, on a phone too. */
@Component({
  selector: 'app-archived-tasks-page',
  imports: [
    AlertComponent,
    ErrorMessageComponent,
    LoadErrorComponent,
    PageHeaderComponent,
    ScrollWrapperComponent,
    SearchInputComponent,
    TaskSuggestionCardComponent,
    TextComponent,
    WrapperComponent,
  ],
  templateUrl: './archived-tasks-page.html',
  styleUrl: './archived-tasks-page.scss',
})
export class ArchivedTasksPage {
  private readonly reportIssue = inject(ReportIssueService);
  private readonly client = inject(ClientService);
  private readonly userService = inject(UserService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly window = inject(WindowService);

  private readonly opensWide = this.window.isDesktopRes;
  private readonly tasks = query(() => (this.opensWide ? this.reportIssue.archivedIssueReports : null));
  private readonly properties = query(() => (this.opensWide ? this.client.properties : null));
  private readonly users = query(() => (this.opensWide ? this.userService.users : null));
  protected readonly reads = together(this.tasks, this.properties);
  protected readonly loaded = computed(() => !!this.tasks.data() && !!this.properties.data());
  protected readonly errorMessage = computed(() =>
    this.loaded() && this.tasks.error() ? errorMessage(this.tasks.error()) : '',
  );

  protected readonly search = signal('');
  private readonly allArchivedTasks = computed(() => this.tasks.data()?.filter((task) => task.archived_at));
  protected readonly archivedTasks = computed(
    () => this.allArchivedTasks()?.filter((task) => matchesSearch(task, this.search())) ?? [],
  );
  protected readonly rows = rowsInSight(this.archivedTasks, { wide: 78, narrow: 78 });
  protected readonly cards = computed(() =>
    this.rows.drawn().map(({ row: task, index }) => {
      const jobs = task.bookings?.map(checkedJob) ?? [];
      const property = this.properties.data()?.find(({ id }) => id === task.address_id);
      return {
        id: task.id,
        index,
        jobs,
        title: taskTitle(task),
        icon: urgencyOf(task.urgency)?.icon,
        address: taskPropertyName(property),
        people: peopleOf(task, this.users.data() ?? []).filter(({ checked }) => checked),
      };
    }),
  );

  constructor() {
    const linked = inject(PageParams).get('taskId');
    openLinkedRecord(this.allArchivedTasks, (id, listed) => listed && this.goToTask(id));
    effect(() => {
      if (this.window.isDesktopRes) return;
      untracked(() => {
        if (linked && !this.opensWide) void this.navCtrl.navigateRoot('task', { taskId: Number(linked) });
        else void this.navCtrl.navigateRoot('overview');
      });
    });
  }

  protected goToTask(taskId: number): Promise<void> {
    return this.panel.navigateTo('task', { taskId }, { only: true });
  }
}
