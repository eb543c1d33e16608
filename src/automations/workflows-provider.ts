import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { Workflow, WorkflowTemplate } from './workflow';

/** The account's workflows, and the templates to make them of. */
@Injectable({ providedIn: 'root' })
export class WorkflowsProvider {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  readonly workflows: QuerySource<Workflow[]> = {
    key: ['workflows', 'list'],
    fetch: () => this.http.get('api/v1/customer/workflows'),
  };

  readonly templates: QuerySource<WorkflowTemplate[]> = {
    key: ['workflow-templates'],
    fetch: () => this.http.get('api/v1/customer/workflow-templates'),
  };

  /** Gives the new workflow, where the back end names it. */
  async addWorkflowTemplate(body: { workflow_template_id: number }): Promise<Partial<Workflow> | undefined> {
    const path = 'api/v1/customer/workflows/create-from-workflow-template';
    const answer = await this.http.post<Partial<Workflow> | Workflow[] | undefined>(path, body);
    this.queries.invalidate(['workflows']);
    return Array.isArray(answer) ? answer[0] : answer;
  }

  async pauseWorkflow(id: number): Promise<void> {
    await this.http.post(api`api/v1/customer/workflows/${id}/pause`, {});
    await this.queries.refresh(['workflows']);
  }

  async unpauseWorkflow(id: number): Promise<void> {
    await this.http.post(api`api/v1/customer/workflows/${id}/unpause`, {});
    await this.queries.refresh(['workflows']);
  }
}
