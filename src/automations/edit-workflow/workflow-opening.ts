import { inject, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import type { Query } from '~/core/data/query';
import { Steps } from '~/core/data/steps';
import { Loading } from '~/core/loading/loading';
import { PageParams } from '~/core/navigation/page-params';
import type { Workflow } from '../shared/workflow';
import { WorkflowsProvider } from '../shared/workflows-provider';
import type { WorkflowActionType, WorkflowTriggerType } from '../workflow-catalogue';
import { StepChoices } from './step-choices';
import type { WorkflowDraft } from './workflow-draft';
import { WorkflowDrafts } from './workflow-drafts';

export interface EditWorkflowParams {
  /** The id in the path, or "new". */
  workflowId?: string;
  /** Used for the name of a new workflow. */
  numberOfWorkflows?: number;
  recommendedWorkflowIndex?: number;
  cameFromActiveIntegrations?: boolean;
  /** The editor itself sets these values, for a return or a reload. */
  newWorkflowId?: number;
  newWorkflowIsPaused?: boolean;
  recommendedWorkflowIsUsed?: boolean;
  hasEmptyCard?: boolean;
}

export interface OpenedWorkflow {
  draft: WorkflowDraft;
  triggerTypes: WorkflowTriggerType[];
  actionTypes: WorkflowActionType[];
  emailSuffix: string;
}

/**
 * Reads once what the editor starts with, and the workflow past the cache. A new workflow is created first. If a step
 * fails, the next try goes on from there. Create it where `inject()` works.
 */
export class WorkflowOpening implements Query<OpenedWorkflow> {
  private readonly params = inject(PageParams);
  private readonly workflows = inject(WorkflowsProvider);
  private readonly drafts = inject(WorkflowDrafts);
  private readonly choices = inject(StepChoices);
  private readonly client = inject(ClientService);
  private readonly steps = new Steps();

  readonly isAddingWorkflow = this.values.workflowId === 'new';
  readonly data = signal<OpenedWorkflow | undefined>(undefined);
  readonly error = signal<unknown>(null);
  readonly pending = signal(false);
  readonly fetching = this.pending;

  @Loading({ bar: true })
  async refetch(): Promise<void> {
    if (this.pending()) return;
    this.error.set(null);
    this.pending.set(true);
    try {
      this.data.set(await this.open());
    } catch (error) {
      this.error.set(error);
    } finally {
      this.pending.set(false);
    }
  }

  private get values(): EditWorkflowParams {
    return this.params.all();
  }

  private keep(values: EditWorkflowParams): void {
    this.params.set({ ...values });
  }

  private async open(): Promise<OpenedWorkflow> {
    const [triggerTypes, actionTypes, me] = await Promise.all([
      this.workflows.getWorkflowTriggerTypes(),
      this.workflows.getWorkflowActionTypes(),
      this.client.getMe(),
    ]);
    const id = this.isAddingWorkflow ? await this.newWorkflowId() : Number(this.values.workflowId);
    const draft = await this.drafts.open(id);
    await this.prefill(draft);
    if (this.values.hasEmptyCard) {
      if (draft.cards().every(({ step }) => step)) draft.addCard();
      this.keep({ hasEmptyCard: undefined });
    }
    const emailSuffix = me.customer_account?.workflow_inbound_email_suffix ?? '';
    return { draft, triggerTypes, actionTypes, emailSuffix };
  }

  private async newWorkflowId(): Promise<number> {
    const id = this.values.newWorkflowId ?? (await this.create()).id;
    this.keep({ newWorkflowId: id });
    // Pauses a workflow only once: the person may have published it since.
    if (!this.values.newWorkflowIsPaused) await this.workflows.pauseWorkflow(id);
    this.keep({ newWorkflowIsPaused: true });
    return id;
  }

  private async create(): Promise<Workflow> {
    const name = await this.steps.run(
      'name',
      // Not translated: the name is stored, and other users of the account read it.
      async () => `Workflow ${this.values.numberOfWorkflows || (await this.workflows.getWorkflows()).length}`,
    );
    const isMadeHere = (workflow: Workflow) =>
      workflow.name === name && !workflow.draft_version && !workflow.published_version;
    return this.steps.create(
      'workflow',
      () => this.workflows.createWorkflow({ name, description: '', tags: [] }),
      async () => (await this.workflows.getWorkflowsWithVersions()).find(isMadeHere),
    );
  }

  private async prefill(draft: WorkflowDraft): Promise<void> {
    const { recommendedWorkflowIndex = -1, recommendedWorkflowIsUsed } = this.values;
    const entry = this.workflows.getRecommendedWorkflows()[recommendedWorkflowIndex];
    if (!entry || recommendedWorkflowIsUsed) return;
    if (!draft.actions().length) await draft.track(this.choices.prefill(draft, entry));
    this.keep({ recommendedWorkflowIsUsed: true });
  }
}
