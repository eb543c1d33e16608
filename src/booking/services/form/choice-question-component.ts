import { Component, computed, effect, input, linkedSignal, output, signal, untracked } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import type { BookingFormInput } from '../booking-form-template';
import { type AnswerValue, type Choice, choicesOf, isOther, kindOf, valueOfChoices } from './form-answers';
import { TextQuestionComponent } from './text-question-component';

/** A question of a booking form with options, of which the person chooses one or several. */
@Component({
  selector: 'app-choice-question',
  imports: [
    CheckboxComponent,
    ErrorMessageComponent,
    RadioButtonComponent,
    TextQuestionComponent,
    TranslatePipe,
  ],
  templateUrl: './choice-question-component.html',
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 8px;
    }
  `,
})
export class ChoiceQuestionComponent {
  readonly question = input.required<BookingFormInput>();
  readonly submitted = input(false);
  readonly value = input<AnswerValue>();
  readonly answered = output<AnswerValue>();

  protected readonly takesOne = computed(() => kindOf(this.question()) === 'select');
  protected readonly items = computed(() =>
    (this.question().data?.options ?? []).map(({ key, label }) => ({ value: key, viewValue: label })),
  );
  private readonly choices = computed(() => choicesOf(this.question(), this.value()));
  protected readonly keys = computed(() => this.choices().map(([key]) => key));
  protected readonly other = computed(() => this.choices().find(([key]) => isOther(this.question(), key)));
  /** The text for "Other". Kept while its field is hidden, in case "Other" is chosen again. */
  protected readonly otherText = linkedSignal<Choice | undefined, string>({
    source: this.other,
    computation: (other, previous) => other?.[1] ?? previous?.value ?? '',
  });

  protected readonly radios = new FormControl<string | null>(null);
  protected readonly wasChanged = signal(false);
  protected readonly isMissing = computed(
    () => this.question().is_required && !this.keys().length && (this.submitted() || this.wasChanged()),
  );

  constructor() {
    effect(() => {
      const [key = null] = this.keys();
      this.radios.setValidators(this.question().is_required ? Validators.required : null);
      untracked(() => this.radios.setValue(key));
    });
  }

  protected tick(key: string, isTicked: boolean | null | undefined): void {
    const others = this.keys().filter((one) => one !== key);
    this.choose(isTicked ? [...others, key] : others);
  }

  protected choose(keys: string[], otherText = this.otherText()): void {
    this.wasChanged.set(true);
    const question = this.question();
    const choices = choicesOf(
      question,
      keys.map((key) => ({ [key]: otherText })),
    );
    this.answered.emit(valueOfChoices(question, choices));
  }
}
