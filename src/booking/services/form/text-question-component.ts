import {
  booleanAttribute,
  Component,
  computed,
  effect,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import type { AnswerValue } from './form-answers';

const notBlank = [Validators.required, CustomValidators.notBlank];

/** A question of a booking form that is answered in words. Also used for "Other". */
@Component({
  selector: 'app-text-question',
  imports: [InputComponent, TextareaComponent],
  template: `
    @if (multiline()) {
      <vesk-textarea
        icon="assets/svg/information-circle.svg"
        errorMessage="Please enter an answer."
        [label]="label()"
        [form]="control"
        [submitted]="submitted() || wasVisited()"
      />
    } @else {
      <vesk-input
        icon="assets/svg/information-circle.svg"
        errorMessage="Please enter an answer."
        [label]="label()"
        [form]="control"
        [submitted]="submitted() || wasVisited()"
      />
    }
  `,
  host: { '(focusout)': 'wasVisited.set(true)', '(input)': 'wasVisited.set(true)' },
})
export class TextQuestionComponent {
  readonly label = input.required<string>();
  readonly multiline = input(false, { transform: booleanAttribute });
  readonly required = input(false, { transform: booleanAttribute });
  readonly submitted = input(false);
  readonly value = input<AnswerValue>();
  readonly answered = output<string>();

  protected readonly control = new FormControl('', { nonNullable: true });
  protected readonly wasVisited = signal(false);
  private readonly text = computed(() => {
    const value = this.value();
    return typeof value === 'string' ? value : '';
  });

  constructor() {
    this.control.valueChanges.subscribe((text) => this.answered.emit(text));
    effect(() => {
      const text = this.text();
      this.control.setValidators(this.required() ? notBlank : null);
      untracked(() => this.control.setValue(text, { emitEvent: false }));
    });
  }
}
