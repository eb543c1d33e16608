import { Component, computed, inject, input, model, signal } from '@angular/core';
import { FormDirective } from '~/core/forms/form-directive';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import type { BookingFormInput } from '../booking-form-template';
import type { BookingFormAnswer } from '../booking-payloads';
import { ChoiceQuestionComponent } from './choice-question-component';
import { type AnswerValue, type BookingForms, answerTo, kindOf, questionsOf } from './form-answers';
import { PictureQuestionComponent } from './picture-question-component';
import { TextQuestionComponent } from './text-question-component';

/**
 * Asks the questions of a service. The page keeps the answers, and checks and sends them with `isFormValid` and
 * `buildBookingFormData`, even while this component isn't shown.
 *
 *     <app-dynamic-booking-form [forms]="forms.data()" [isLoading]="forms.pending()" [(answers)]="answers" />
 */
@Component({
  selector: 'app-dynamic-booking-form',
  imports: [ChoiceQuestionComponent, ErrorMessageComponent, PictureQuestionComponent, TextQuestionComponent],
  templateUrl: './dynamic-booking-form-component.html',
  styleUrl: './dynamic-booking-form-component.scss',
  host: { '[style.display]': 'questions().length || isLoading() ? null : "none"' },
})
export class DynamicBookingFormComponent {
  private readonly enclosingForm = inject(FormDirective, { optional: true });

  readonly forms = input<BookingForms>();
  /** Also contains emptied answers, and those for services that were chosen before. */
  readonly answers = model<BookingFormAnswer[]>([]);
  /** Whether to show errors. By default, the `veskForm` around it decides. */
  readonly submitted = input<boolean>();
  readonly isLoading = input(false);

  protected readonly questions = computed(() => questionsOf(this.forms()));
  protected readonly isSubmitted = computed(() => this.submitted() ?? !!this.enclosingForm?.submitted());
  protected readonly errorMessage = signal('');
  protected readonly kindOf = kindOf;
  protected readonly answerTo = answerTo;

  protected answer({ id }: BookingFormInput, value: AnswerValue): void {
    const others = this.answers().filter(({ input_id }) => input_id !== id);
    this.answers.set([...others, { input_id: id, value }]);
  }
}
