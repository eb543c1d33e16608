import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { DropDownMenuComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-component';
import { DropDownMenuItemComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-item-component';
import { StepHeadingComponent } from '../step-heading-component';
import type { WorkflowActionType } from '../workflow-catalogue';
import { ActionFieldComponent } from './action-field-component';
import type { ActionCard } from './draft-step';
import { StepChooserComponent } from './step-chooser-component';
import type { WorkflowDraft } from './workflow-draft';

/** An action with its inputs, or the choice of its type. */
@Component({
  selector: 'app-action-card',
  imports: [
    ActionFieldComponent,
    CardComponent,
    DropDownMenuComponent,
    DropDownMenuItemComponent,
    StepChooserComponent,
    StepHeadingComponent,
    TranslatePipe,
  ],
  template: `
    @let step = card().step;
    <vesk-card role="group" [attr.aria-label]="'Action {position}' | translate: { position: position() }">
      <div class="fields">
        <app-step-heading
          [position]="position()"
          [name]="step?.start?.name"
          [icon]="step?.icon"
          [description]="step?.start?.description || step?.start?.type?.description"
        >
          <vesk-drop-down-menu>
            <vesk-drop-down-menu-item icon="trash" (click)="deleteAction()">
              {{ 'Remove Action' | translate }}
            </vesk-drop-down-menu-item>
          </vesk-drop-down-menu>
        </app-step-heading>
        @if (step) {
          @for (input of step.inputs; track input.key) {
            <app-action-field [draft]="draft()" [step]="step" [input]="input" [sources]="sources()" />
          }
        } @else {
          <app-step-chooser searchLabel="Search" [types]="types()" (choose)="selectActionType.emit($event)" />
        }
      </div>
    </vesk-card>
  `,
})
export class ActionCardComponent {
  readonly draft = input.required<WorkflowDraft>();
  readonly card = input.required<ActionCard>();
  /** From 1. */
  readonly position = input.required<number>();
  readonly types = input.required<readonly WorkflowActionType[]>();
  readonly selectActionType = output<WorkflowActionType>();

  /** The trigger and the actions before this action. */
  protected readonly sources = computed(() => {
    const earlier = this.draft()
      .cards()
      .slice(0, this.position() - 1);
    return [this.draft().trigger(), ...earlier.map(({ step }) => step)].filter((step) => step !== null);
  });

  protected deleteAction(): void {
    this.draft().removeCard(this.card());
    void this.draft().save();
  }
}
