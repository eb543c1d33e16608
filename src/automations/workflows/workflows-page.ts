import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  signal,
} from '@angular/core';
import { query } from '~/core/data/query';
import { Steps } from '~/core/data/steps';
import { together } from '~/core/data/together';
import { errorMessage } from '~/core/http/api-error';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { CardPlaceholdersComponent } from '../shared/card-placeholders-component';
import { TemplateStepsComponent } from '../shared/template-steps-component';
import type { Workflow, WorkflowTemplate } from '../shared/workflow';
import { editorPath, workflowPath } from '../shared/workflow-path';
import { WorkflowSwitch } from '../shared/workflow-switch';
import { WorkflowsProvider } from '../shared/workflows-provider';

/** Lists the account's workflows, each with its switch, and the templates for new ones. */
@Component({
  selector: 'app-workflows-page',
  imports: [
    AlertComponent,
    CardButtonComponent,
    CardComponent,
    CardPlaceholdersComponent,
    ErrorMessageComponent,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    TemplateStepsComponent,
    TextComponent,
    ToggleComponent,
    TranslatePipe,
  ],
  templateUrl: './workflows-page.html',
  styleUrl: './workflows-page.scss',
})
export class WorkflowsPage {
  protected readonly viewer = inject(Viewer);
  private readonly panel = inject(RightSidePanelService);
  private readonly provider = inject(WorkflowsProvider);
  private readonly workflowSwitch = inject(WorkflowSwitch);
  private readonly util = inject(UtilService);
  private readonly life = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly steps = new Steps();

  protected readonly workflows = query(() => this.provider.workflowsWithVersions);
  protected readonly templates = query(() => this.provider.templates);
  protected readonly reads = together(this.workflows, this.templates);

  protected readonly error = signal('');
  protected readonly isAddingTemplate = signal(false);
  private readonly savingChanges = signal(0);
  protected readonly status = computed(() => {
    if (this.savingChanges()) return translate('Saving Changes..');
    return this.error() ? '' : translate('All Changes Saved.');
  });

  protected iconsOf({ published_version, draft_version }: Workflow): string[] {
    const version = [published_version, draft_version].find((one) => one?.workflow_version_trigger?.icon_url);
    const steps = version ? [version.workflow_version_trigger, ...version.workflow_version_actions] : [];
    return steps.map(({ icon_url }) => icon_url);
  }

  protected goToWorkflow(workflow: Workflow): Promise<void> {
    return this.panel.navigateTo(workflowPath(workflow));
  }

  protected addWorkflow(): Promise<void> {
    return this.panel.navigateTo(editorPath('new'));
  }

  protected pauseUnpauseWorkflow(
    { id }: Workflow,
    toggle: ToggleComponent,
  ): (isOn: boolean) => Promise<void> {
    return async (isOn) => {
      this.error.set('');
      this.savingChanges.update((count) => count + 1);
      try {
        if (!(await this.workflowSwitch.pauseUnpauseWorkflow(id, isOn))) toggle.showSaved();
      } catch (error) {
        toggle.showSaved();
        this.showFailure(error);
        void this.workflows.refetch();
      } finally {
        this.savingChanges.update((count) => count - 1);
      }
    };
  }

  protected async addTemplate(template: WorkflowTemplate): Promise<void> {
    if (this.isAddingTemplate()) return;
    this.isAddingTemplate.set(true);
    this.error.set('');
    try {
      const id = await this.copy(template);
      this.steps.reset();
      this.util.showSuccess('Template Added!');
      if (id && !this.life.destroyed) await this.panel.navigateTo(editorPath(id));
    } catch (error) {
      this.showFailure(error);
    } finally {
      this.isAddingTemplate.set(false);
    }
  }

  /**
   * Resolves with the id of the new workflow. If the answer is lost or has no id, the new workflow is the one that was
   * not listed before.
   */
  private async copy({ id }: WorkflowTemplate): Promise<number | undefined> {
    const listed = await this.steps.run(`list before ${id}`, async () => this.workflows.data() ?? []);
    const findNew = async () =>
      (await this.provider.getWorkflowsWithVersions()).find((workflow) =>
        listed.every((old) => old.id !== workflow.id),
      );
    const add = () => this.provider.addWorkflowTemplate({ workflow_template_id: id });
    const added = await this.steps.create(`template ${id}`, add, findNew);
    return added?.id ?? (await findNew())?.id;
  }

  /** Shows the error, and scrolls to it: the pressed button may be far away. */
  private showFailure(error: unknown): void {
    this.error.set(errorMessage(error));
    const show = () => this.host.querySelector('vesk-error-message')?.scrollIntoView({ block: 'center' });
    afterNextRender(show, { injector: this.injector });
  }
}
