import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { DropDownMenuComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-component';
import { DropDownMenuItemComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-item-component';
import { StepHeadingComponent } from '../step-heading-component';
import type { DraftStep } from './draft-step';
import { TriggerFieldComponent } from './trigger-field-component';
import type { WorkflowDraft } from './workflow-draft';

/** The chosen trigger with its filters. */
@Component({
  selector: 'app-trigger-card',
  imports: [
    CardComponent,
    DropDownMenuComponent,
    DropDownMenuItemComponent,
    StepHeadingComponent,
    TranslatePipe,
    TriggerFieldComponent,
  ],
  template: `
    @let trigger = step();
    <vesk-card role="group" [attr.aria-label]="'Trigger' | translate">
      <div class="fields">
        <app-step-heading
          [name]="trigger.start.name"
          [icon]="trigger.icon"
          [description]="trigger.start.type?.description"
        >
          <vesk-drop-down-menu>
            <vesk-drop-down-menu-item icon="create" (click)="changeTrigger.emit()">
              {{ 'Change Trigger' | translate }}
            </vesk-drop-down-menu-item>
          </vesk-drop-down-menu>
        </app-step-heading>
        @if (hasFilters()) {
          <div>
            <b>{{ 'Trigger Filters' | translate }}</b>
            <div class="helper-inline">{{ 'These can narrow when a trigger fires.' | translate }}</div>
          </div>
        }
        @for (input of trigger.inputs; track step().formId + input.key) {
          <app-trigger-field
            [draft]="draft()"
            [step]="trigger"
            [input]="input"
            [emailSuffix]="emailSuffix()"
          />
        }
      </div>
    </vesk-card>
  `,
  styles: `
    b {
      font-size: 14px;
      font-weight: 600;
    }
  `,
})
export class TriggerCardComponent {
  readonly draft = input.required<WorkflowDraft>();
  readonly step = input.required<DraftStep>();
  readonly emailSuffix = input.required<string>();
  readonly changeTrigger = output();

  protected readonly hasFilters = computed(() =>
    this.step().inputs.some(({ form }) => form.type === 'select' || form.type === 'multi_select'),
  );
}
