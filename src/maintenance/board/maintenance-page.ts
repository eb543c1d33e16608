import { CdkScrollable } from '@angular/cdk/scrolling';
import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { csvFile } from '~/core/csv/csv-file';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { together } from '~/core/data/together';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { onPageHidden } from '~/core/navigation/page-visibility';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { saveFile } from '~/core/util/save-file';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { IssueReport, IssueStatus } from '~/models/issue-report';
import { NeedsPropertyComponent } from '~/properties/shared/needs-property-component';
import { onlyProperty } from '~/properties/shared/property-names';
import { PropertyNeed } from '~/properties/shared/property-need';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { HeaderToggleComponent } from '~/ui-kit/layout/header-toggle/header-toggle-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { NO_DATA_TO_EXPORT } from '~/ui-kit/layout/table/no-data-to-export';
import { UserService } from '~/users/shared/user-service';
import { keptChoice } from '../kept-choice';
import { openLinkedRecord } from '../open-linked-record';
import { ReportIssueService } from '../shared/report-issue-service';
import { NO_PROPERTY, STATUSES } from '../shared/task-words';
import { matchesSearch, NO_FILTERS, passesFilters } from '../task-filters';
import { BoardColumnComponent } from './board-column-component';
import { BoardSuggestions } from './board-suggestions';
import { BoardTasks } from './board-tasks';
import { mapColumns } from './columns';
import { CSV_HEADERS, csvRows } from './tasks-csv';
import { TasksFilterComponent } from './tasks-filter-component';

const EMPTY_COLUMN: Partial<Record<IssueStatus, string>> = {
  approved: 'No approved maintenance items.',
  in_progress: 'No doing maintenance items.',
  done: 'No done maintenance items.',
};

/**
 * All tasks that are not archived, by status: four columns, or one at a time on a phone. Opens the task `taskId` from
 * the path.
 */
@Component({
  selector: 'app-maintenance-page',
  imports: [
    AlertComponent,
    BoardColumnComponent,
    BottomNavComponent,
    CdkScrollable,
    ErrorMessageComponent,
    HeaderToggleComponent,
    LoadErrorComponent,
    NeedsPropertyComponent,
    TasksFilterComponent,
    TextComponent,
    TranslatePipe,
  ],
  providers: [BoardTasks],
  templateUrl: './maintenance-page.html',
  styleUrl: './maintenance-page.scss',
})
export class MaintenancePage {
  private readonly reportIssue = inject(ReportIssueService);
  private readonly client = inject(ClientService);
  private readonly userService = inject(UserService);
  private readonly queries = inject(QueryClient);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly propertyNeed = inject(PropertyNeed);
  private readonly util = inject(UtilService);
  protected readonly window = inject(WindowService);
  protected readonly board = inject(BoardTasks);

  protected readonly statuses = STATUSES;
  protected readonly emptyColumn = EMPTY_COLUMN;
  protected readonly issueReportTypes = query(() => this.reportIssue.issueReportTypes);
  protected readonly reads = together(this.board.tasks, this.board.properties);
  protected readonly loaded = computed(() => !!this.board.tasks.data() && !!this.board.properties.data());

  protected readonly searchTerm = keptChoice('search', '');
  protected readonly selectedFilters = keptChoice('filters', NO_FILTERS);
  private readonly filters = computed(() => {
    const chosen = this.selectedFilters();
    // Leaves out properties that are gone: they have no chip to untick.
    const propertyName = chosen.propertyName.filter((id) => this.board.addressesIndexedById().has(id));
    return { ...chosen, propertyName };
  });
  protected readonly suggestions = new BoardSuggestions(
    () => this.addIssueReport(),
    () => this.filters().propertyName,
  );
  protected readonly selectedStatus = keptChoice<IssueStatus>('status', 'reported');
  protected readonly dragged = signal<number | undefined>(undefined);
  /** The id of the task that a link names, if the board does not show it. */
  private readonly linkedId = signal<number | null>(null);
  protected readonly linkedTask = query(() => {
    const id = this.linkedId();
    return id === null ? null : this.reportIssue.issueReport(id);
  });
  private readonly failure = signal<unknown>(null);
  protected readonly errorMessage = computed(() => {
    const error = this.failure() ?? (this.loaded() ? this.board.tasks.error() : null);
    return error ? errorMessage(error) : '';
  });

  protected readonly issuesColumns = computed(() => {
    const [columns, search, filters] = [this.board.columns(), this.searchTerm(), this.filters()];
    return mapColumns((status) =>
      columns[status].filter((task) => passesFilters(task, filters) && matchesSearch(task, search)),
    );
  });
  protected readonly statusOptions = computed(() =>
    STATUSES.map(({ value, viewValue }) => ({
      value,
      viewValue: `${translate(viewValue)} (${this.issuesColumns()[value].length})`,
    })),
  );

  constructor() {
    openLinkedRecord(this.board.tasks.data, (id, listed) =>
      listed ? this.goToTask(id) : this.linkedId.set(id),
    );
    effect(() => {
      const task = this.linkedTask.data();
      if (task) untracked(() => this.openLinkedTask(task));
    });
    // Selects a property if none is selected: a new task starts there.
    effect(() => {
      const properties = this.board.properties.data() ?? [];
      untracked(() => this.client.getSelectedAddressId(properties));
    });
    onPageHidden(() => {
      this.failure.set(null);
      this.linkedId.set(null);
    });
  }

  protected goToTask(taskId: number): Promise<void> {
    return this.panel.navigateTo('task', { taskId }, { only: true });
  }

  protected addIssueReport(): void {
    const addressId = onlyProperty(this.filters().propertyName);
    if (this.board.properties.data()?.length === 0) void this.propertyNeed.tell(NO_PROPERTY);
    else void this.panel.navigateTo('task', { addressId }, { only: true });
  }

  @Loading({ bar: true })
  protected async exportCSV(): Promise<void> {
    if (!this.board.tasks.data()?.length) return this.util.showError(NO_DATA_TO_EXPORT);
    this.failure.set(null);
    try {
      const [tasks, types, users] = await Promise.all([
        this.queries.fetch(this.reportIssue.issueReportsForExport, 0),
        this.queries.fetch(this.reportIssue.issueReportTypes),
        this.userService.getUsersList(),
      ]);
      const rows = csvRows(tasks, { properties: this.board.addressesIndexedById(), types, users });
      await saveFile('tasks-export.csv', await csvFile(CSV_HEADERS, rows));
    } catch (error) {
      this.failure.set(error);
      this.util.showError('Failed to export CSV data');
    }
  }

  /** An archived task opens over the archive, except on a phone, which has none. */
  private openLinkedTask({ id, archived_at, address_id }: IssueReport): void {
    this.linkedId.set(null);
    if (archived_at && this.window.isDesktopRes)
      void this.navCtrl.navigateRoot(`archived-maintenance/${address_id ?? 0}/${id}`);
    else void this.goToTask(id);
  }
}
