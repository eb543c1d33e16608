import { Component, inject } from '@angular/core';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import type { CreateConciergeActionParams } from '../create-concierge-action/create-concierge-action-params';
import { StepFrameComponent } from '../steps/step-frame-component';
import { stepHost } from '../steps/step-host';

/** The ways to the first checklists. The pages that make them mark the step as done. */
@Component({
  selector: 'app-to-dos-modal-onboarding',
  imports: [
    CardButtonComponent,
    CardComponent,
    ImageComponent,
    RowComponent,
    StepFrameComponent,
    TextComponent,
  ],
  template: `
    <app-step-frame step="toDos" title="Checklists">
      @for (way of ways; track way.header) {
        <vesk-card class="card-button-only">
          <vesk-card-button (action)="way.open()">
            <vesk-row>
              <vesk-image width="20" [src]="way.icon" />
              <vesk-text [header]="way.header" />
            </vesk-row>
            <vesk-text [helper]="way.text" />
          </vesk-card-button>
        </vesk-card>
      }
    </app-step-frame>
  `,
})
export class ToDosModalOnboardingComponent {
  private readonly host = stepHost();
  private readonly panel = inject(RightSidePanelService);

  protected readonly ways = [
    {
      header: 'Upload Checklists',
      text: 'Upload a CSV file with checklists for your properties.',
      icon: 'assets/img/integrate.svg',
      open: () =>
        this.host.open('createConciergeAction', { flow: 'toDos' } satisfies CreateConciergeActionParams),
    },
    {
      header: 'Start with Template',
      text: 'Choose from pre-built checklists to get started quickly.',
      icon: 'assets/img/star.svg',
      open: () => this.panel.navigateTo('select-template'),
    },
    {
      header: 'Set Up Manually',
      text: 'Set up checklists manually for each property.',
      icon: 'assets/img/todos.svg',
      open: () => this.panel.navigateTo('add-to-dos-list', { hasToDoLists: false }),
    },
  ];
}
