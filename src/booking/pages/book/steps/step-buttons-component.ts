import { Component, booleanAttribute, inject, input } from '@angular/core';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { BookOrder } from '../book-order';
import { BookSteps } from '../book-steps';

/** The buttons at the end of a step. Content of this element replaces "Continue". */
@Component({
  selector: 'app-step-buttons',
  imports: [ButtonComponent],
  template: `
    @if (back()) {
      <vesk-button
        class="secondary"
        type="button"
        text="Back"
        [disabled]="order.isFixed()"
        [action]="goBack"
      />
    }
    <ng-content>
      <vesk-button
        class="primary"
        type="button"
        text="Continue"
        [disabled]="!steps.canContinue()"
        [action]="goNext"
      />
    </ng-content>
  `,
  host: { class: 'form-buttons' },
})
export class StepButtonsComponent {
  protected readonly steps = inject(BookSteps);
  protected readonly order = inject(BookOrder);

  readonly back = input(false, { transform: booleanAttribute });

  protected readonly goBack = () => this.steps.goBack();
  protected readonly goNext = () => this.steps.goNext();
}
