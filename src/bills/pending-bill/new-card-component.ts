import { Component, inject, input, output, viewChild, booleanAttribute } from '@angular/core';
import { Viewer } from '~/core/session/viewer';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { CAPTCHA_UNSOLVED, CaptchaComponent } from '~/payments/shared/captcha-component';
import { CardFieldComponent } from '~/payments/shared/card-field/card-field-component';
import { CardService } from '~/payments/shared/card-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';

const ERROR_MS = 10_000;

/** Saves a card right here, as the primary one. A group manager's card only pays this bill. */
@Component({
  selector: 'app-new-card',
  imports: [ButtonComponent, CaptchaComponent, CardFieldComponent, CheckboxComponent],
  template: `
    <app-card-field (problem)="problem.emit($event)" />
    @if (isFirst() && !viewer.isMember()) {
      <vesk-checkbox label="Save Card For Future Use" disabled [checked]="true" />
    }
    <app-captcha />
    <vesk-button class="secondary full-width" type="button" text="Save Card" [action]="saveCard" />
  `,
  host: { class: 'fields' },
})
export class NewCardComponent {
  private readonly cards = inject(CardService);
  private readonly util = inject(UtilService);
  protected readonly viewer = inject(Viewer);
  private readonly captcha = viewChild.required(CaptchaComponent);
  private readonly cardField = viewChild.required(CardFieldComponent);

  readonly billId = input.required<number>();
  /** Whether the account has no card on file yet. */
  readonly isFirst = input(false, { transform: booleanAttribute });
  /** Emits what is wrong with the typed card. */
  readonly problem = output<string>();
  /** Emits the card's id. */
  readonly saved = output<number>();

  protected readonly saveCard = pressAction(async () => {
    if (!this.captcha().isSolved()) return this.util.showError(CAPTCHA_UNSOLVED);
    const token = await this.cardField().createToken();
    const isPrimary = !this.viewer.isMember();
    const card = await this.cards.saveCard({
      token,
      primary_payment_method: isPrimary,
      ...(!isPrimary && { invoice_id: this.billId() }),
    });
    this.util.showSuccess(isPrimary ? 'Card saved and added as primary payment method.' : 'Card saved.');
    this.saved.emit(card.id);
  }, ERROR_MS);
}
