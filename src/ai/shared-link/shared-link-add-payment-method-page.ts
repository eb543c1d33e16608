import { Component, computed, inject, viewChild } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SharedLink } from '~/messages/shared/links/shared-link';
import { SharedLinkService } from '~/messages/shared/links/shared-link-service';
import { CAPTCHA_UNSOLVED, CaptchaComponent } from '~/payments/shared/captcha-component';
import { CardFieldComponent } from '~/payments/shared/card-field/card-field-component';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/** Takes a card for the account of a shared link, from anybody who has the link. Values: `ActionPageParams`. */
@Component({
  selector: 'app-shared-link-add-payment-method-page',
  imports: [
    ButtonComponent,
    CaptchaComponent,
    CardComponent,
    CardFieldComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    PageComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './shared-link-add-payment-method-page.html',
  styleUrl: './outcome.scss',
})
export class SharedLinkAddPaymentMethodPage {
  private readonly params = inject(PageParams);
  private readonly sharedLinks = inject(SharedLinkService);
  private readonly captcha = viewChild.required(CaptchaComponent);
  private readonly cardField = viewChild.required(CardFieldComponent);

  /** Only people who are signed in can go back: a visitor's link has no page before it. */
  protected readonly signedIn = inject(AuthState).signedIn;

  protected readonly uuid = this.params.get<string>('uuid') ?? '';
  protected readonly customerName =
    this.params.get<SharedLink>('sharedLink')?.shared_link_data.customer?.first_name ?? '';
  /** The saved card, kept over a reload: the link works only once, so the page must not ask for a card again. */
  protected readonly savedCard = computed(() => this.params.get<{ last4: string }>('savedCard'));

  protected readonly submission = new Submission(new FormGroup({}));
  protected readonly submitCard = this.submission.action(async () => {
    if (!this.captcha().isSolved()) throw new Error(CAPTCHA_UNSOLVED);
    const { id, last4 } = await this.cardField().createToken();
    await this.sharedLinks.executeAction(this.uuid, 'add_payment_method', { stripe_card_token: id });
    this.params.set({ savedCard: { last4: last4 ?? '' } });
  });
}
