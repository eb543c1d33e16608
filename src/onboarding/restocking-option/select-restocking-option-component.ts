import { Component, inject } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import type { CreateConciergeActionParams } from '../create-concierge-action/create-concierge-action-params';
import { ModalStepHost } from '../modal/modal-step-host';
import { stepAction } from '../steps/step-action';
import { StepFrameComponent } from '../steps/step-frame-component';

/** The ways to begin with restocking, in the modal. Elsewhere the step is the list itself. */
@Component({
  selector: 'app-select-restocking-option',
  imports: [
    CardButtonComponent,
    CardComponent,
    ImageComponent,
    RowComponent,
    StepFrameComponent,
    TextComponent,
  ],
  template: `
    <app-step-frame step="inventoryAutomation" title="Restocking Automation">
      @for (way of ways; track way.header) {
        <vesk-card class="card-button-only">
          <vesk-card-button (action)="way.open()">
            <vesk-row>
              <vesk-image width="20" [src]="way.icon" />
              <vesk-text [header]="way.header" />
            </vesk-row>
          </vesk-card-button>
        </vesk-card>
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
      open: stepAction(() => this.host.finish('inventoryAutomation'), 5000, 'Error completing onboarding'),
    },
    {
      header: 'Start with Most Popular',
      icon: 'assets/img/star.svg',
      open: () => this.host.open('restocking'),
    },
  ];
}
