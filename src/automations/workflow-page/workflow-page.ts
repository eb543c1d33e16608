import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { errorMessage, isNotFound } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { WorkflowDeletion } from '../shared/workflow-deletion';
import { editorPath } from '../shared/workflow-path';
import { WorkflowSwitch } from '../shared/workflow-switch';
import { WorkflowsProvider } from '../shared/workflows-provider';
import { publishedVersionIsLatestVersion } from '../workflow-versions';
import { PublishedActionComponent } from './published-action-component';
import { PublishedTriggerComponent } from './published-trigger-component';

/** Shows a workflow's published version. Parameters: `workflowId`; `cameFromActiveIntegrations`, which it passes on. */
@Component({
  selector: 'app-workflow-page',
  imports: [
    AlertComponent,
    CardButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    PublishedActionComponent,
    PublishedTriggerComponent,
    TextComponent,
    ToggleComponent,
    TranslatePipe,
  ],
  templateUrl: './workflow-page.html',
  styleUrl: '../../styles/_icon-lines.scss',
})
export class WorkflowPage {
  protected readonly viewer = inject(Viewer);
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly workflows = inject(WorkflowsProvider);
  private readonly workflowSwitch = inject(WorkflowSwitch);
  private readonly deletion = inject(WorkflowDeletion);

  private readonly id = Number(this.params.get('workflowId'));
  private readonly editorValues = {
    cameFromActiveIntegrations: this.params.get('cameFromActiveIntegrations'),
  };

  private readonly workflow = query(() => this.workflows.workflowWithVersions(this.id));
  private readonly triggerTypes = query(() => this.workflows.triggerTypes);
  private readonly actionTypes = query(() => this.workflows.actionTypes);
  protected readonly reads = together(this.workflow, this.triggerTypes, this.actionTypes);
  protected readonly loaded = computed(() => {
    const [workflow, triggerTypes, actionTypes] = [
      this.workflow.data(),
      this.triggerTypes.data(),
      this.actionTypes.data(),
    ];
    if (!workflow?.published_version || !triggerTypes || !actionTypes) return null;
    const hasNewerDraft = !publishedVersionIsLatestVersion(workflow);
    return { workflow, version: workflow.published_version, hasNewerDraft, triggerTypes, actionTypes };
  });
  protected readonly error = signal('');

  constructor() {
    // Leaves the page of a deleted workflow, which a step back can open while the cache still has it.
    leaveWhen(() => !!this.workflow.data() && isNotFound(this.workflow.error()), 'automations/workflows');
    effect(() => {
      const workflow = this.workflow.data();
      if (!workflow || workflow.published_version || this.workflow.fetching()) return;
      untracked(() => void this.panel.replacePage(this.params, editorPath(this.id), this.editorValues));
    });
  }

  protected pauseUnpauseWorkflow(toggle: ToggleComponent): (isOn: boolean) => Promise<void> {
    return async (isOn) => {
      this.error.set('');
      try {
        if (await this.workflowSwitch.pauseUnpauseWorkflow(this.id, isOn)) return;
      } catch (error) {
        this.error.set(errorMessage(error));
      }
      toggle.showSaved();
    };
  }

  protected goToEditWorkflow(): Promise<void> {
    return this.panel.navigateTo(editorPath(this.id), this.editorValues);
  }

  protected async deleteWorkflow(): Promise<void> {
    this.error.set('');
    const isGone = await this.deletion.ask(this.id, (message) => this.error.set(message));
    if (isGone) await this.panel.returnTo(this.params, 'automations/workflows');
  }
}
