import { Component, inject } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { ChoiceCardComponent } from '~/ui-kit/layout/choice-card/choice-card-component';
import type { CreateConciergeActionParams } from '../create-concierge-action/create-concierge-action-params';
import { ModalStepHost } from '../modal/modal-step-host';
import { StepFrameComponent } from '../shared/steps/step-frame-component';

/** The ways to begin with restocking, in the modal. Elsewhere, the step shows the list at once. */
@Component({
  selector: 'app-select-restocking-option',
  imports: [ChoiceCardComponent, StepFrameComponent, TranslatePipe],
  template: `
    <app-step-frame step="inventoryAutomation" title="Restocking Automation">
      @for (way of ways; track way.header) {
        <vesk-choice-card [image]="way.icon" [name]="way.header | translate" (chosen)="way.open()" />
      }
    </app-step-frame>
  `,
})
export class SelectRestockingOptionComponent {
  private readonly host = inject(ModalStepHost);

  protected readonly ways = [
    {
      header: 'Upload Your Items',
      icon: 'assets/img/csv.svg',
      open: () =>
        this.host.open('createConciergeAction', {
          flow: 'inventoryAutomation',
        } satisfies CreateConciergeActionParams),
    },
    {
      header: 'Add Items Manually',
      icon: 'assets/img/add-items.svg',
      open: () => this.host.open('restocking'),
    },
    {
      header: 'Pros Add from Checklist',
      icon: 'assets/img/todos.svg',
      open: pressAction(() => this.host.finish('inventoryAutomation'), 5000, 'Error completing onboarding'),
    },
    {
      header: 'Start with Most Popular',
      icon: 'assets/img/star.svg',
      open: () => this.host.open('restocking'),
    },
  ];
}
