import { Component, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import type { ListPage } from '~/core/http/list-page';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { SourceDataComponent } from '~/schedule/shared/cards/source-data-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ROLLING_PERIOD_OPTIONS, rollingPeriod } from '~/ui-kit/elements/daterange/rolling-periods';
import { FilterComponent } from '~/ui-kit/elements/filter/filter-component';
import { HeaderDatepickerComponent } from '~/ui-kit/elements/header-datepicker/header-datepicker-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PaginatorComponent, type Paging } from '~/ui-kit/layout/paginator/paginator-component';
import { CardPlaceholdersComponent } from '../shared/card-placeholders-component';
import type { WorkflowVersionRun } from '../shared/workflow';
import { WorkflowsProvider } from '../shared/workflows-provider';
import {
  ALL_WORKFLOWS,
  chosenWorkflow,
  type HistoryChoices,
  runsWishOf,
  StoredHistoryChoices,
} from './history-choices';
import { RunHeadingComponent } from './run-heading-component';

const SHORTEST_SEARCH = 2;

type Runs = ListPage<WorkflowVersionRun> | undefined;

/** The runs of the account's workflows, by workflow, period and search text. The page opens as it was left. */
@Component({
  selector: 'app-workflow-history-page',
  imports: [
    AlertComponent,
    CardButtonComponent,
    CardComponent,
    CardPlaceholdersComponent,
    FilterComponent,
    FormsModule,
    HeaderDatepickerComponent,
    LoadErrorComponent,
    PageComponent,
    PaginatorComponent,
    RunHeadingComponent,
    SearchInputComponent,
    SourceDataComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './workflow-history-page.html',
  styleUrl: './workflow-history-page.scss',
})
export class WorkflowHistoryPage {
  private readonly client = inject(ClientService);
  private readonly panel = inject(RightSidePanelService);
  private readonly provider = inject(WorkflowsProvider);
  private readonly stored = new StoredHistoryChoices();

  protected readonly choices = this.stored.current;
  protected readonly workflows = query(() => this.provider.workflows);
  protected readonly properties = query(() => this.client.properties);
  protected readonly runs = query(() => {
    const [choices, workflows] = [this.choices(), this.workflows.data()];
    // Waits for the properties, because their time zones decide which days the period covers. With the device's day
    // alone, it could miss runs.
    if (!choices || !workflows || this.properties.pending()) return null;
    return this.provider.runs(runsWishOf(choices, workflows, this.properties.data()));
  });

  protected readonly periods = ROLLING_PERIOD_OPTIONS;
  protected readonly workflowItems = computed(() => [
    { value: ALL_WORKFLOWS, viewValue: 'All Workflows' },
    ...(this.workflows.data() ?? []).map(({ id, name }) => ({ value: id, viewValue: name, isName: true })),
  ]);
  protected readonly workflowId = computed(() => {
    const choices = this.choices();
    return choices && chosenWorkflow(choices, this.workflows.data() ?? []);
  });
  /** The text in the search box, once the person has typed there. A single character is no search yet. */
  protected readonly typed = signal<string | null>(null);

  /** The last runs that were read. The paginator and a searched list keep them until the next ones are there. */
  protected readonly lastRuns = linkedSignal<Runs, Runs>({
    source: this.runs.data,
    computation: (runs, previous) => runs ?? previous?.value,
  });
  private readonly isSearching = signal(false);
  protected readonly shownRuns = computed(() =>
    this.isSearching() && this.runs.pending() ? this.lastRuns()?.rows : this.runs.data()?.rows,
  );
  protected readonly expandedLogs = signal<Record<string, boolean | undefined>>({});

  constructor() {
    // Turns to the first page if the shown one no longer exists, since the period moves on.
    effect(() => {
      const isBeyondTheEnd = this.runs.data()?.rows.length === 0 && this.choices()?.page !== 1;
      if (isBeyondTheEnd) untracked(() => this.choose({ page: 1 }));
    });
  }

  protected choose(change: Partial<HistoryChoices>): void {
    this.isSearching.set('searchText' in change);
    this.stored.change(change);
  }

  protected selectCustomDateRange(moments: { start: string; end: string }): void {
    const { from, until } = rollingPeriod({ customStringSelect: 'custom', ...moments });
    this.choose({ period: { customStringSelect: 'custom', start: from, end: until } });
  }

  protected updateSearch(text: string): void {
    this.typed.set(text);
    this.choose({ searchText: text.length < SHORTEST_SEARCH ? null : text });
  }

  protected selectPage({ page, perPage }: Paging): void {
    this.choose({ page, pageSize: perPage });
  }

  protected toggleLog(key: string, isExpanded: boolean): void {
    this.expandedLogs.update((logs) => ({ ...logs, [key]: isExpanded }));
  }

  protected goToWorkflowRunPage(run: WorkflowVersionRun): Promise<void> {
    return this.panel.navigateTo('automations/workflow-history/workflow-run', { run });
  }
}
