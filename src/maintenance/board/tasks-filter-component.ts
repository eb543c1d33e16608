import { Component, computed, inject, input, model, output } from '@angular/core';
import { agentEnabled } from '~/ai/shared/agent-enabled';
import { agentParams } from '~/ai/shared/agents';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { WindowService } from '~/core/window/window-service';
import type { Address } from '~/models/address';
import type { IssueReportType } from '~/models/issue-report';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { AgentButtonComponent } from '~/ui-kit/layout/agent-button/agent-button-component';
import { FilterChipsComponent } from '~/ui-kit/layout/filter-tree/filter-chips-component';
import { FilterTreeComponent } from '~/ui-kit/layout/filter-tree/filter-tree-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { taskFilterGroups, type TaskFilters } from '../task-filters';

const AGENT = agentParams('issues_agent');

/** The header of the board: search, filters, and the ways to the other lists. */
@Component({
  selector: 'vesk-tasks-filter',
  imports: [
    AgentButtonComponent,
    FilterChipsComponent,
    FilterTreeComponent,
    PageHeaderComponent,
    SearchInputComponent,
    SmallButtonComponent,
  ],
  templateUrl: './tasks-filter-component.html',
})
export class TasksFilterComponent {
  private readonly panel = inject(RightSidePanelService);
  protected readonly navCtrl = inject(CustomNavController);
  protected readonly window = inject(WindowService);

  readonly isLoading = input(false);
  readonly showLoadingSpinner = input(false);
  readonly addresses = input<readonly Address[]>();
  readonly issueReportTypes = input<readonly IssueReportType[]>();
  readonly search = model('');
  readonly selectedFilters = model.required<TaskFilters>();

  readonly addIssue = output();
  readonly exportCSV = output();

  protected readonly groups = computed(() =>
    taskFilterGroups(this.issueReportTypes() ?? [], this.addresses() ?? []),
  );

  protected readonly isAgentEnabled = agentEnabled(AGENT.flow);

  protected goToAgentPage(): void {
    void this.panel.navigateTo('agent', { ...AGENT }, { only: true });
  }
}
