import { Component, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { WorkflowTemplate } from './workflow';

/** The trigger and the actions of a template. */
@Component({
  selector: 'app-template-steps',
  imports: [ImageComponent, TranslatePipe],
  template: `
    @let trigger = template().trigger;
    <div class="stack">
      <p class="line header-inline"><vesk-image src="assets/img/play.svg" />{{ 'Trigger:' | translate }}</p>
      <p class="line body-inline">
        <vesk-image [src]="trigger.icon_url" />{{ trigger.name | translate }} -
        {{ trigger.description | translate }}
      </p>
      <p class="line header-inline"><vesk-image src="assets/img/check.svg" />{{ 'Actions:' | translate }}</p>
      @for (step of template().workflow_template_actions; track $index) {
        <p class="line body-inline">
          <vesk-image [src]="step.action.icon_url" />{{ step.action.name | translate }} -
          {{ step.action.description | translate }}
        </p>
      }
    </div>
  `,
  styles: `
    @use 'icon-lines';

    .header-inline {
      --text-size: 14px;
      padding-top: 6px;
    }
  `,
})
export class TemplateStepsComponent {
  readonly template = input.required<WorkflowTemplate>();
}
