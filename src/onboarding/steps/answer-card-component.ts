/*
 * Shows an answer as a button that keeps no state: a press only emits, and the pressed mark
 * changes once the parent passes a new `isSelected`.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** An answer to a question: `<app-answer-card name="A PMS" [isSelected]="…" (choose)="…" />`. */
@Component({
  selector: 'app-answer-card',
  imports: [TranslatePipe],
  template: `
    <button type="button" [attr.aria-pressed]="isSelected()" (click)="choose.emit()">
      <strong>{{ name() | translate }}</strong>
      @if (description()) {
        <span>{{ description() | translate }}</span>
      }
    </button>
  `,
  styleUrl: './answer-card-component.scss',
})
export class AnswerCardComponent {
  readonly name = input.required<string>();
  readonly description = input<string>();
  readonly isSelected = input(false);

  /**
   * Also emits for an answer that is already selected, so the parent can take it back.
   */
  readonly choose = output();
}
