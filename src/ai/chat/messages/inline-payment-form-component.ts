import { Component, inject, input, output, signal, viewChild } from '@angular/core';
import { NonNullableFormBuilder, Validators } from '@angular/forms';
import { NameFieldsComponent } from '~/account/shared/name-fields-component';
import { GuestAccountService } from '~/auth/shared/guest-account-service';
import { QueryClient } from '~/core/data/query-client';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { isRefusal } from '~/core/http/api-error';
import { AuthState } from '~/core/session/auth-state';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { SharedLinkService } from '~/messages/shared/links/shared-link-service';
import { CAPTCHA_UNSOLVED, CaptchaComponent } from '~/payments/shared/captcha-component';
import { CardFieldComponent } from '~/payments/shared/card-field/card-field-component';
import { CardService } from '~/payments/shared/card-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/**
 * Takes a card inside the chat, for a shared link that asks for one. Guests sign up in the same form. An account with a
 * payment method sees no form.
 *
 *     @if (extractPaymentLinkUuid(text, links()); as uuid) { <app-inline-payment-form [uuid]="uuid" /> }
 */
@Component({
  selector: 'app-inline-payment-form',
  imports: [
    ButtonComponent,
    CaptchaComponent,
    CardFieldComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    InputComponent,
    NameFieldsComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './inline-payment-form-component.html',
  styleUrl: './inline-payment-form-component.scss',
})
export class InlinePaymentFormComponent {
  private readonly cards = inject(CardService);
  private readonly guests = inject(GuestAccountService);
  private readonly queries = inject(QueryClient);
  private readonly sharedLinks = inject(SharedLinkService);
  private readonly captcha = viewChild.required(CaptchaComponent);
  private readonly cardField = viewChild.required(CardFieldComponent);

  readonly uuid = input.required<string>();
  readonly paymentSuccess = output<void>();

  protected readonly isGuestMode = inject(AuthState).isGuest;
  // Set once, not computed: a guest who signs up empties the cache, and the typed card must stay.
  protected readonly state = signal<'loading' | 'form' | 'success'>('loading');
  protected readonly cardLast4 = signal('');

  protected readonly account = inject(NonNullableFormBuilder).group({
    firstName: ['', CustomValidators.validateName],
    lastName: ['', CustomValidators.validateName],
    email: ['', [Validators.required, CustomValidators.validateEmail]],
    password: ['', [Validators.required, Validators.minLength(8)]],
  });
  protected readonly submission = new Submission(this.account);

  private readonly submit = this.submission.action(async () => {
    if (!this.captcha().isSolved()) throw new Error(CAPTCHA_UNSOLVED);
    if (this.isGuestMode()) await this.convertGuest();
    const { id, last4 } = await this.cardField().createToken();
    await this.sendCard(id);
    this.cardLast4.set(last4 ?? '');
    this.state.set('success');
    this.paymentSuccess.emit();
  });

  protected readonly save = () => {
    // Ignores errors in fields that only guests see.
    if (!this.isGuestMode()) this.account.disable();
    return this.submit();
  };

  constructor() {
    void this.start();
  }

  private async start(): Promise<void> {
    const hasCard = !this.isGuestMode() && (await this.hasCard());
    this.state.set(hasCard ? 'success' : 'form');
    if (!hasCard) return;
    const [card] = await this.cards.getCreditCards().catch(() => []);
    this.cardLast4.set(card?.metadata?.last4 ?? '');
  }

  private convertGuest(): Promise<void> {
    const { firstName, lastName, email, password } = this.account.getRawValue();
    return this.guests.convert({ first_name: firstName.trim(), last_name: lastName.trim(), email, password });
  }

  private async sendCard(token: string): Promise<void> {
    try {
      await this.sharedLinks.executeAction(this.uuid(), 'add_payment_method', { stripe_card_token: token });
    } catch (error) {
      // Looks for a saved card: the answer may be lost, and the link would refuse a second try.
      if (isRefusal(error) || !(await this.hasNewCard())) throw error;
    }
    void this.hasCard();
  }

  private hasCard(): Promise<boolean> {
    return this.cards.hasValidCard().catch(() => false);
  }

  private hasNewCard(): Promise<boolean> {
    this.queries.invalidate(['payment-methods']);
    return this.hasCard();
  }
}
