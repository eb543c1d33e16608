import { afterRenderEffect, Component, computed, inject, signal, untracked, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { ClientService } from '~/account/shared/client-service';
import { Auth } from '~/auth/shared/auth';
import { SignInFirstComponent } from '~/auth/shared/sign-in-first-component';
import { query } from '~/core/data/query';
import { errorMessage, isNotFound } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { UrlStateService } from '~/core/navigation/url-state-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { CAPTCHA_UNSOLVED, CaptchaComponent } from '../shared/captcha-component';
import { CardFieldComponent } from '../shared/card-field/card-field-component';
import { cardErrorMessage, CardService } from '../shared/card-service';
import { ResponsibilitiesComponent } from './responsibilities-component';

const EXPIRED = 'This link is expired, please try again';
/** Replaces the token in the address. After a restart, shows that the link was already used. */
const LINK_USED = 'link_used';

/**
 * A plan that was quoted to one customer. The link holds the quote and signs the customer in. Saving a card accepts the
 * quote.
 */
@Component({
  selector: 'app-plan-quote-page',
  imports: [
    ButtonComponent,
    CaptchaComponent,
    CardComponent,
    CardFieldComponent,
    ErrorMessageComponent,
    ImageComponent,
    ResponsibilitiesComponent,
    ScrollWrapperComponent,
    SignInFirstComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './plan-quote-page.html',
  styleUrl: '../shared/money-page.scss',
})
export class PlanQuotePage {
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly address = inject(UrlStateService);
  private readonly auth = inject(Auth);
  private readonly cards = inject(CardService);
  private readonly client = inject(ClientService);
  private readonly params = inject(PageParams);

  private readonly cardField = viewChild.required(CardFieldComponent);
  private readonly captcha = viewChild.required(CaptchaComponent);

  protected readonly quote = toSignal(inject(ActivatedRoute).queryParamMap, { requireSync: true });
  /** Card field and captcha wait until the token is out of the address, which their outside scripts can read. */
  protected readonly isTokenRemoved = signal(false);
  protected readonly problem = signal('');
  protected readonly isExpired = computed(() => this.refusal() === EXPIRED);
  protected readonly error = computed(() => (this.isExpired() ? EXPIRED : this.problem()));
  /** The account that gets the card. */
  protected readonly account = query(() =>
    this.auth.isAuthenticated() && !this.refusal() ? this.client.me : null,
  );
  private started: Promise<void> = Promise.resolve();

  constructor() {
    afterRenderEffect(() => {
      const token = this.quote().get('token');
      this.started = untracked(() => this.start(token));
    });
  }

  protected readonly submitCard = async () => {
    await this.started;
    // After a refusal, another account may be signed in, which must not get the card.
    this.problem.set(this.refusal() ?? '');
    if (this.refusal()) return;
    if (!this.captcha().isSolved()) return this.problem.set(CAPTCHA_UNSOLVED);
    try {
      const token = await this.cardField().createToken();
      await this.cards.saveCard({ token, primary_payment_method: true });
    } catch (error) {
      return this.problem.set(cardErrorMessage(error));
    }
    await this.panel.replacePage(this.params, 'success', {
      header: 'Card Added',
      body: 'Your plan is now set up! Please reach out to the VESK Concierge with any questions.',
      buttonText: 'Ok',
      buttonRoute: 'overview',
    });
  };

  /** Continues after a sign-in by hand, because the link has expired. */
  protected goOn(): void {
    this.params.set({ refusal: undefined });
    if (!this.auth.hasChangedAccount()) this.started = this.leaveIfAccepted();
  }

  /** Why the link has signed nobody in. Kept with the page: after a reload, the address has no token. */
  private refusal(): string | undefined {
    return this.params.get<string>('refusal');
  }

  private async start(token: string | null): Promise<void> {
    if (token) this.address.updateQueryParams({ token: null, [LINK_USED]: 'true' });
    this.isTokenRemoved.set(true);
    const isSignedIn = token
      ? await this.signIn(token)
      : this.quote().has(LINK_USED) && this.auth.isAuthenticated() && !this.refusal();
    if (isSignedIn) await this.leaveIfAccepted();
  }

  /** An account with a card has already accepted the quote. */
  @Loading({ bar: true })
  private async leaveIfAccepted(): Promise<void> {
    const cards = await this.cards.getCreditCards().catch((error: unknown) => {
      if (isNotFound(error)) this.problem.set(EXPIRED);
      return [];
    });
    if (cards.length) await this.navCtrl.navigateRoot('overview');
  }

  @Loading({ bar: true })
  private async signIn(token: string): Promise<boolean> {
    this.params.set({ refusal: errorMessage(null) });
    try {
      const entered = await this.auth.login({ auth_token: token, link_type: 'quote' }, () => {
        this.params.set({ refusal: undefined });
        return location.pathname + location.search;
      });
      this.params.set({ refusal: undefined });
      // Leaves the page if another account stays signed in: the quote is not for it.
      if (!entered) await this.navCtrl.navigateRoot('overview');
      return entered !== null;
    } catch (error) {
      this.params.set({ refusal: isNotFound(error) ? EXPIRED : errorMessage(error) });
      return false;
    }
  }
}
