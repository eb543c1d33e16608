import { Component, computed, inject, input, output } from '@angular/core';
import { ChipTextAreaComponent } from '../chip-text-area/chip-text-area-component';
import type { ChipTextAreaBody } from '../chip-text-area/placeholder-chip';
import type { WorkflowStepInput } from '../workflow-catalogue';
import type { DraftStep } from './draft-step';
import { EditorState } from './editor-state';
import { OutputMenuComponent } from './output-menu-component';

/** A step's text area, with the outputs that can be inserted. */
@Component({
  selector: 'app-step-text',
  imports: [ChipTextAreaComponent, OutputMenuComponent],
  template: `
    <vesk-chip-text-area
      #box
      [inputTitle]="input().form.label"
      [isRequired]="input().required"
      [submitted]="state.submitted()"
      [applyFormatting]="false"
      [body]="body()"
      (inputChange)="inputChange.emit($event)"
      (inputFocusIn)="state.focusedKey.set(input().key)"
    >
      <ng-content />
    </vesk-chip-text-area>
    @if (isFocused()) {
      @for (source of sources(); track source.formId) {
        @if (source.outputs().length) {
          <app-output-menu
            [step]="source"
            [kind]="$first ? firstKind() : 'action'"
            (pick)="box.appendPlaceholder($event)"
          />
        }
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 4px;
    }
  `,
})
export class StepTextComponent {
  readonly input = input.required<WorkflowStepInput>();
  readonly body = input.required<ChipTextAreaBody>();
  /** The steps whose outputs are offered, the trigger first. */
  readonly sources = input.required<readonly DraftStep[]>();
  /** The word for the trigger in the title of its menu. */
  readonly firstKind = input<'trigger' | 'workflow'>('trigger');
  readonly inputChange = output<string>();

  protected readonly state = inject(EditorState);
  protected readonly isFocused = computed(() => this.state.focusedKey() === this.input().key);
}
