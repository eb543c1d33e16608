import { DestroyRef, inject, signal } from '@angular/core';
import { CardFirst } from '~/account/shared/autopilot/card-first';
import { Steps } from '~/core/data/steps';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { WorkflowsProvider } from '../shared/workflows-provider';
import { AiReviewService, type WorkflowReviewResult } from './ai-review-service';
import { actionData } from './draft-body';
import type { WorkflowDraft } from './workflow-draft';

/** Publishing switches a workflow on, so the review says if it is off. */
type Review = WorkflowReviewResult & { isSwitchedOff: boolean };

/** Reviews a draft, publishes it and switches the workflow on. Create one for each editor, where `inject()` works. */
export class WorkflowPublishing {
  private readonly params = inject(PageParams);
  private readonly page = inject(DestroyRef);
  private readonly workflows = inject(WorkflowsProvider);
  private readonly aiReviewService = inject(AiReviewService);
  private readonly confirmService = inject(ConfirmService);
  private readonly cardFirst = inject(CardFirst);
  private readonly panel = inject(RightSidePanelService);
  private readonly steps = new Steps();

  /** True while the draft is saved, reviewed or published, but not while the person reads the review. */
  readonly isPublishing = signal(false);

  /** Saves and reviews the draft. Resolves with null if it was not saved, or the editor was left. */
  review(draft: WorkflowDraft): Promise<Review | null> {
    return this.working(async () => {
      if (!(await draft.settle())) return null;
      const placeholder = draft.lostPlaceholder();
      if (placeholder)
        throw new Error(translate('{placeholder} has no value. Please replace it.', { placeholder }));
      const [review, { paused_at, published_version }] = await Promise.all([
        this.aiReviewService.reviewWorkflow({
          name: draft.title(),
          trigger: draft.trigger()?.start,
          actions: draft.cards().map(({ step }) => (step ? actionData(step) : {})),
        }),
        this.workflows.getWorkflowWithVersions(draft.workflowId),
      ]);
      return this.page.destroyed ? null : { ...review, isSwitchedOff: !!paused_at && !!published_version };
    });
  }

  /** Shows the review, and publishes the draft if the person agrees. */
  async offer(draft: WorkflowDraft, { items: [item], isSwitchedOff }: Review): Promise<void> {
    const advice = item?.suggestion ?? translate('Workflow looks good! No issues or suggestions.');
    const notice = isSwitchedOff
      ? translate('This workflow is switched off. Publishing it switches it on.')
      : '';
    const isWanted = await this.confirmService.confirm({
      title: item ? 'AI Review' : 'Ready to Publish',
      bodyMarkdown: [notice, advice].filter(Boolean).join('\n\n'),
      backText: 'Review & Edit',
      confirmText: 'Publish',
      sameRowButtons: true,
    });
    if (isWanted) await this.working(() => this.publish(draft));
  }

  private async publish(draft: WorkflowDraft): Promise<void> {
    // Saves what the person has typed while the review was made.
    if (!(await draft.settle()) || !draft.latestVersion) return;
    const { workflowId } = draft;
    const versionId = draft.latestVersion.id;
    if (!(await this.cardFirst.allows({ type: 'workflow-publish', payload: { versionId, workflowId } })))
      return;
    await this.steps.runFor('publish', versionId, () => this.workflows.publishWorkflow(versionId));
    await this.workflows.unpauseWorkflow(workflowId);
    const list = this.params.get('cameFromActiveIntegrations')
      ? 'active-integrations'
      : 'automations/workflows';
    await this.panel.returnTo(this.params, list);
  }

  private async working<T>(work: () => Promise<T>): Promise<T> {
    this.isPublishing.set(true);
    try {
      return await work();
    } finally {
      this.isPublishing.set(false);
    }
  }
}
