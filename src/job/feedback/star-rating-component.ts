import { Component, input, model } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { STAR_MESSAGES } from './needs-work-questions';

/** A choice of one to five stars, with the meaning of the chosen number. */
@Component({
  selector: 'app-star-rating',
  imports: [TranslatePipe],
  template: `
    <div role="radiogroup" [attr.aria-label]="label()">
      @for (message of messages; track message; let index = $index) {
        <label [class.given]="index < rating()">
          <input
            class="visually-hidden"
            type="radio"
            name="stars"
            [attr.aria-label]="index + 1 + ': ' + (message | translate)"
            [checked]="rating() === index + 1"
            (change)="rating.set(index + 1)"
          />
          <span aria-hidden="true">★</span>
        </label>
      }
    </div>
    <p aria-hidden="true">{{ messages[rating() - 1] | translate }}</p>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      text-align: center;
    }
    div {
      display: flex;
    }
    label {
      position: relative;
      display: flex;
      padding: 8px;
      border-radius: var(--vesk-radius-sm);
      color: var(--vesk-text-muted);
      font-size: 28px;
      line-height: 1;
      opacity: 0.5;
      cursor: pointer;

      &:has(:focus-visible) {
        outline: 2px solid var(--vesk-accent);
      }
    }
    .given {
      color: var(--vesk-accent);
      opacity: 1;
    }
    p {
      margin: 0;
      min-height: 1lh;
    }
  `,
})
export class StarRatingComponent {
  readonly label = input.required<string>();
  /** 0 until a star is pressed. */
  readonly rating = model(0);

  protected readonly messages = STAR_MESSAGES;
}
