import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import type { WorkflowVersionTrigger } from '../shared/workflow';
import { WorkflowsProvider } from '../shared/workflows-provider';
import { StepHeadingComponent } from '../step-heading-component';
import { filterTitleOf, isEmptyValue, isTriggerChoice, textOfValue } from '../step-inputs';
import { WebhookAddressComponent } from '../webhook-address-component';
import type { WorkflowStepInput, WorkflowTriggerType } from '../workflow-catalogue';
import { triggerViewValue } from './published-values';

/** The trigger of a saved version, and what each of its filters lets through. */
@Component({
  selector: 'app-published-trigger',
  imports: [CardComponent, LoadErrorComponent, StepHeadingComponent, TranslatePipe, WebhookAddressComponent],
  template: `
    <vesk-card role="group" [attr.aria-label]="'Trigger' | translate">
      <div class="stack">
        <app-step-heading
          [name]="trigger().name"
          [icon]="type()?.icon_url ?? trigger().icon_url"
          [description]="type()?.description"
        />
        @for (input of inputs(); track input.key) {
          @if (input.key === 'token' && token()) {
            <app-webhook-address [token]="token()" />
          } @else {
            <div class="texts">
              <b>{{ filterTitleOf(input.form.label) }}</b>
              <p class="value secondary-body-inline">{{ viewValueOf(input) }}</p>
            </div>
          }
        }
        <vesk-load-error noLoader [query]="inputData" />
      </div>
    </vesk-card>
  `,
  styleUrl: './published-step.scss',
})
export class PublishedTriggerComponent {
  private readonly workflows = inject(WorkflowsProvider);

  readonly trigger = input.required<WorkflowVersionTrigger>();
  readonly types = input.required<readonly WorkflowTriggerType[]>();

  protected readonly type = computed(() => this.types().find(({ id }) => id === this.trigger().trigger_id));
  /**
   * Leaves out required inputs whose value this person may not see: empty, they would seem to let everything through.
   */
  protected readonly inputs = computed(() =>
    this.type()?.inputs.filter(
      ({ key, required }) => !required || !isEmptyValue(this.trigger().input_values?.[key]),
    ),
  );
  protected readonly token = computed(() => textOfValue(this.trigger().input_values?.['token']));
  private readonly hasChoices = computed(() => !!this.type()?.inputs.some(isTriggerChoice));
  protected readonly inputData = query(() =>
    this.hasChoices() ? this.workflows.inputData(this.trigger().trigger_id, 'Trigger') : null,
  );
  protected readonly filterTitleOf = filterTitleOf;

  protected viewValueOf(filter: WorkflowStepInput): string {
    const inputData = this.hasChoices() ? this.inputData.data() : [];
    return inputData ? triggerViewValue(filter, this.trigger().input_values?.[filter.key], inputData) : '';
  }
}
