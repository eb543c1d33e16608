import { Component, computed, inject } from '@angular/core';
import { TemplateStepsComponent } from '~/automations/shared/template-steps-component';
import { WorkflowsProvider } from '~/automations/shared/workflows-provider';
import { query } from '~/core/data/query';
import { SingleCreation } from '~/core/data/single-creation';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { UtilService } from '~/core/util/util-service';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';

/** Describes a ready-made workflow, and offers to add it. Parameter: `workflowTemplateId`. */
@Component({
  selector: 'app-workflow-template-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ForAdminsComponent,
    LoadErrorComponent,
    PageComponent,
    TemplateStepsComponent,
  ],
  templateUrl: './workflow-template-page.html',
  styleUrl: '../../styles/_icon-lines.scss',
})
export class WorkflowTemplatePage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly provider = inject(WorkflowsProvider);
  private readonly util = inject(UtilService);
  protected readonly viewer = inject(Viewer);
  private readonly id = Number(this.params.get('workflowTemplateId'));

  /** Adds the template only once: the copy is found by the template's name. */
  private readonly creation = new SingleCreation(this.provider.workflows, ({ name }) => [name]);

  protected readonly templates = query(() => this.provider.templates);
  protected readonly template = computed(() => this.templates.data()?.find(({ id }) => id === this.id));

  constructor() {
    leaveWhen(() => !!this.templates.data() && !this.template(), 'active-integrations');
  }

  protected readonly addTemplate = async () => {
    await this.creation.save([this.template()?.name], {
      create: () => this.provider.addWorkflowTemplate({ workflow_template_id: this.id }),
    });
    await this.panel.returnTo(this.params, 'active-integrations');
    this.util.showSuccess('Template Added!');
  };
}
