/*
 * Offers three ways to begin with checklists and sends the person to the page for the one chosen.
 * Each entry of the list carries its own `open` function, so the template only loops and calls it.
 * Nothing is saved or marked here.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ChoiceCardComponent } from '~/ui-kit/layout/choice-card/choice-card-component';
import type { CreateConciergeActionParams } from '../create-concierge-action/create-concierge-action-params';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';

/** The ways to the first checklists. The pages that they open mark the step as done. */
@Component({
  selector: 'app-to-dos-modal-onboarding',
  imports: [ChoiceCardComponent, StepFrameComponent, TranslatePipe],
  template: `
    <app-step-frame step="toDos" title="Checklists">
      @for (way of ways; track way.header) {
        <vesk-choice-card [image]="way.icon" [name]="way.header | translate" (chosen)="way.open()">
          {{ way.helper | translate }}
        </vesk-choice-card>
      }
    </app-step-frame>
  `,
})
export class ToDosModalOnboardingComponent {
  private readonly host = stepHost();
  private readonly panel = inject(RightSidePanelService);

  /**
   * The texts are translated in the template, not here. `header` is also the key of the loop, so
   * it must differ between entries.
   */
  protected readonly ways = [
    {
      header: 'Upload Checklists',
      helper: 'Upload a CSV file with checklists for your properties.',
      icon: 'assets/img/integrate.svg',
      // Goes through the host, since the target is itself a step. The flow tells that page what
      // the file is for.
      open: () =>
        this.host.open('createConciergeAction', { flow: 'toDos' } satisfies CreateConciergeActionParams),
    },
    {
      header: 'Start with Template',
      helper: 'Choose from pre-built checklists to get started quickly.',
      icon: 'assets/img/star.svg',
      // This page and the next are not opened as steps, so the panel is asked directly.
      open: () => this.panel.navigateTo('select-template'),
    },
    {
      header: 'Set Up Manually',
      helper: 'Set up checklists manually for each property.',
      icon: 'assets/img/todos.svg',
      open: () => this.panel.navigateTo('add-to-dos-list', { hasToDoLists: false }),
    },
  ];
}
