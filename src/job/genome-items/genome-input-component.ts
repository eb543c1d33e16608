import { Component, computed, input, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import type { ConciergeInput } from '~/models/concierge-item';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';

/** A question of a card, answered on its own. */
@Component({
  selector: 'app-genome-input',
  imports: [
    ButtonComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    RadioButtonComponent,
    SelectComponent,
  ],
  template: `
    @let items = question().input_values ?? [];
    @let answer = form.controls.action;
    <form class="fields" [class.in-one-row]="isTyped()" [veskForm]="submission">
      @switch (question().input_type) {
        @case ('radio') {
          <vesk-radio-button sameRow errorMessage="Invalid Entry" [items]="items" [form]="answer" />
        }
        @case ('select') {
          <vesk-select
            label="Select"
            icon="assets/svg/list.svg"
            errorMessage="Invalid Entry"
            [items]="items"
            [form]="answer"
          />
        }
        @case ('checkbox') {
          <div>
            @for (item of items; track item.value) {
              <vesk-checkbox [label]="item.viewValue" (checkedChange)="setCheckboxValue(item.value)" />
            }
            <vesk-error-message [text]="submission.submitted() && !checked().length ? 'Invalid Entry' : ''" />
          </div>
        }
        @case ('text') {
          <vesk-input
            icon="assets/svg/create.svg"
            errorMessage="Invalid Entry"
            [label]="question().placeholder"
            [form]="answer"
          />
        }
        @case ('number') {
          <vesk-input
            icon="assets/svg/create.svg"
            inputMode="decimal"
            mask="number"
            errorMessage="Please enter the amount"
            [label]="question().placeholder"
            [form]="answer"
          />
        }
      }
      <vesk-button text="Submit" [class.primary]="!isTyped()" [smallText]="isTyped()" [action]="submit" />
    </form>
  `,
  styles: `
    .in-one-row {
      grid-template-columns: minmax(0, 1fr) auto;
      align-items: center;
    }
  `,
})
export class GenomeInputComponent {
  readonly question = input.required<ConciergeInput>();
  readonly send = input.required<(answer: unknown) => Promise<void>>();

  protected readonly isTyped = computed(() => ['text', 'number'].includes(this.question().input_type));
  /** The values in the order in which they were ticked. */
  protected readonly checked = signal<unknown[]>([]);
  protected readonly form = new FormGroup({ action: new FormControl<unknown>('', Validators.required) });
  protected readonly submission = new Submission(this.form);
  protected readonly submit = this.submission.action(() => this.send()(this.form.value.action));

  protected setCheckboxValue(value: unknown): void {
    this.checked.update((all) =>
      all.includes(value) ? all.filter((option) => option !== value) : [...all, value],
    );
    this.form.setValue({ action: this.checked() });
  }
}
