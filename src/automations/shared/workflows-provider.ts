import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ListPage } from '~/core/http/list-page';
import { type Attachment, AttachmentService } from '~/core/media/attachment-service';
import type { PickedFile } from '~/core/media/picked-file';
import { RECOMMENDED_WORKFLOWS, type RecommendedWorkflow } from '../recommended-workflows';
import type {
  WorkflowActionType,
  WorkflowStepInputData,
  WorkflowStepKind,
  WorkflowTriggerType,
} from '../workflow-catalogue';
import type {
  Workflow,
  WorkflowFields,
  WorkflowTemplate,
  WorkflowUsageSummary,
  WorkflowVersion,
  WorkflowVersionDraft,
  WorkflowVersionRun,
} from './workflow';

export interface RunsWish {
  workflowIds: readonly number[];
  startDate: string;
  endDate: string;
  /** From 1. */
  page: number;
  pageSize: number;
  searchText?: string | null;
}

/** The values that are chosen in a step so far. Options and defaults depend on them. */
export type ChosenValues = Readonly<Record<string, string | number | boolean | null | undefined>>;

/** The account's workflows with their versions and runs, and the catalogue of triggers and actions. */
@Injectable({ providedIn: 'root' })
export class WorkflowsProvider {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly attachments = inject(AttachmentService);

  readonly workflows: QuerySource<Workflow[]> = {
    key: ['workflows', 'list'],
    fetch: () => this.http.get('api/v1/customer/workflows'),
  };

  readonly workflowsWithVersions: QuerySource<Workflow[]> = {
    key: ['workflows', 'list', 'with-versions'],
    fetch: () => this.http.get('api/v1/customer/workflows?includes=published_version,draft_version'),
  };

  readonly workflowWithVersions = (id: number): QuerySource<Workflow> => ({
    key: ['workflows', 'detail', id],
    fetch: () => this.getWorkflowWithVersions(id),
  });

  readonly templates: QuerySource<WorkflowTemplate[]> = {
    key: ['workflow-templates'],
    fetch: () => this.http.get('api/v1/customer/workflow-templates'),
  };

  readonly triggerTypes: QuerySource<WorkflowTriggerType[]> = {
    key: ['workflow-catalogue', 'triggers'],
    fetch: () => this.http.get('api/v1/customer/workflow-triggers'),
  };

  readonly actionTypes: QuerySource<WorkflowActionType[]> = {
    key: ['workflow-catalogue', 'actions'],
    fetch: () => this.http.get('api/v1/customer/workflow-actions'),
  };

  /** `typeId` is the id of the trigger type or action type. */
  readonly inputData = (
    typeId: number,
    kind: WorkflowStepKind,
    chosen: ChosenValues = {},
  ): QuerySource<WorkflowStepInputData[]> => {
    const values = Object.entries(chosen).map(
      ([key, value]) => [`workflow_step_input_values[${key}]`, value] as const,
    );
    const wish = { workflow_step_id: typeId, workflow_step_type: kind, ...Object.fromEntries(values) };
    const path = api`api/v1/customer/workflow-inputs-data?${wish}`;
    return {
      key: ['workflow-catalogue', 'inputs', path],
      fetch: async () => (await this.http.get<WorkflowStepInputData[] | null>(path)) ?? [],
    };
  };

  readonly runs = (wish: RunsWish): QuerySource<ListPage<WorkflowVersionRun>> => ({
    key: ['workflow-runs', wish],
    fetch: () => this.getWorkflowVersionRuns(wish),
  });

  getWorkflows(): Promise<Workflow[]> {
    return this.queries.fetch(this.workflows);
  }

  getWorkflowsWithVersions(): Promise<Workflow[]> {
    return this.queries.fetch(this.workflowsWithVersions, 0);
  }

  /** Always asks the back end, past the cache and past any read that has begun. */
  getWorkflowWithVersions(id: number): Promise<Workflow> {
    return this.http.get(
      api`api/v1/customer/workflows/${id}?includes=published_version,draft_version,latest_run`,
    );
  }

  getWorkflowVersion(workflowId: number): Promise<WorkflowVersion[]> {
    return this.http.get(
      api`api/v1/customer/workflow-versions?filters[workflow_ids]=${workflowId}&includes=workflow_version_trigger,workflow_version_actions`,
    );
  }

  getWorkflowTemplates(): Promise<WorkflowTemplate[]> {
    return this.queries.fetch(this.templates);
  }

  getWorkflowTriggerTypes(): Promise<WorkflowTriggerType[]> {
    return this.queries.fetch(this.triggerTypes);
  }

  getWorkflowActionTypes(): Promise<WorkflowActionType[]> {
    return this.queries.fetch(this.actionTypes);
  }

  getInputData(
    typeId: number,
    kind: WorkflowStepKind,
    chosen?: ChosenValues,
  ): Promise<WorkflowStepInputData[]> {
    return this.queries.fetch(this.inputData(typeId, kind, chosen));
  }

  getWorkflowVersionRuns(wish: RunsWish): Promise<ListPage<WorkflowVersionRun>> {
    return this.http.getPage(
      api`api/v1/customer/workflow-version-runs?${{
        'filters[workflow_ids]': wish.workflowIds,
        page: wish.page,
        per_page: wish.pageSize,
        'filters[period[start_date]]': wish.startDate,
        'filters[period[end_date]]': wish.endDate,
        'filters[search_text]': wish.searchText,
      }}`,
    );
  }

  getUsageSummary(start_date: string, end_date: string): Promise<WorkflowUsageSummary> {
    return this.http.get(api`api/v1/customer/workflow-usage-summary?${{ start_date, end_date }}`);
  }

  getRecommendedWorkflows(): readonly RecommendedWorkflow[] {
    return RECOMMENDED_WORKFLOWS;
  }

  async createWorkflow(fields: WorkflowFields): Promise<Workflow> {
    const workflow = await this.http.post<Workflow>('api/v1/customer/workflows', fields);
    this.queries.invalidate(['workflows']);
    return workflow;
  }

  /** The new workflow, if the back end returns it. */
  async addWorkflowTemplate(body: { workflow_template_id: number }): Promise<Partial<Workflow> | undefined> {
    const path = 'api/v1/customer/workflows/create-from-workflow-template';
    const answer = await this.http.post<Partial<Workflow> | Workflow[] | undefined>(path, body);
    this.queries.invalidate(['workflows']);
    return Array.isArray(answer) ? answer[0] : answer;
  }

  async updateWorkflow(fields: WorkflowFields, id: number): Promise<void> {
    await this.http.put(api`api/v1/customer/workflows/${id}`, fields);
    this.queries.invalidate(['workflows']);
  }

  /** Saves a draft. The answer has the actions in the order in which they were sent. */
  async createWorkflowVersion(draft: WorkflowVersionDraft): Promise<WorkflowVersion> {
    const path = 'api/v1/customer/workflow-versions/save-draft';
    const version = await this.http.post<WorkflowVersion>(path, draft);
    this.queries.invalidate(['workflows']);
    return version;
  }

  async publishWorkflow(versionId: number): Promise<void> {
    await this.http.post(api`api/v1/customer/workflow-versions/${versionId}/publish`, {});
    this.queries.invalidate(['workflows']);
  }

  async pauseWorkflow(id: number): Promise<void> {
    await this.http.post(api`api/v1/customer/workflows/${id}/pause`, {});
    await this.queries.refresh(['workflows']);
  }

  async unpauseWorkflow(id: number): Promise<void> {
    await this.http.post(api`api/v1/customer/workflows/${id}/unpause`, {});
    await this.queries.refresh(['workflows']);
  }

  async deleteWorkflow(id: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/workflows/${id}`);
    this.queries.invalidate(['workflows', 'list'], ['workflow-runs']);
  }

  addAttachment(file: PickedFile): Promise<Attachment> {
    return this.attachments.store(file, 'workflow-attachments');
  }
}
