import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { sourceDataLines } from '~/core/util/format-source-data-value';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import type { WorkflowVersionRun } from '../shared/workflow';
import { StepHeadingComponent } from '../step-heading-component';
import { RunHeadingComponent } from './run-heading-component';

/** Shows a run in full. Parameter: `run`, the record itself, since the back end sends runs only in lists. */
@Component({
  selector: 'app-workflow-run-page',
  imports: [
    CardComponent,
    DividerComponent,
    PageComponent,
    RunHeadingComponent,
    StepHeadingComponent,
    TranslatePipe,
  ],
  templateUrl: './workflow-run-page.html',
  styleUrl: './workflow-run-page.scss',
})
export class WorkflowRunPage {
  protected readonly run = inject(PageParams).get<WorkflowVersionRun>('run');
  protected readonly triggerOutputs = JSON.stringify(this.run?.trigger_outputs, null, 2);
  protected readonly linesOf = sourceDataLines;

  constructor() {
    leaveWhen(() => !this.run, 'automations/workflow-history');
  }
}
