import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { Farewell } from '~/account/shared/farewell';
import { MeService } from '~/account/shared/me-service';
import { UtmService } from '~/core/analytics/utm-service';
import { VeskSessionService } from '~/core/analytics/vesk-session-service';
import { QueryClient } from '~/core/data/query-client';
import { forgetAllQueues, saveAllQueues } from '~/core/data/save-queue';
import { environment } from '~/core/environment/environment';
import { EventsService } from '~/core/events/events-service';
import { isRefusal, isUnanswered } from '~/core/http/api-error';
import { HttpClientService } from '~/core/http/http-client-service';
import { AccountTraces } from '~/core/session/account-traces';
import { AuthState } from '~/core/session/auth-state';
import { writeCookie } from '~/core/session/cookies';
import { APPLIED_GIFT_CODE } from '~/core/session/gift-code-service';
import { Viewer } from '~/core/session/viewer';
import { Handover } from '~/core/storage/handover';
import { ThemeService } from '~/core/theme/theme-service';
import { translate } from '~/core/translation/translation-service';
import type { NewCustomer } from '~/models/customer';
import type { MeRecord } from '~/models/me-record';
import type { TokenResponse } from '~/models/token-response';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { CodesService } from '~/payments/shared/codes-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { NEW_CUSTOMER_PAGE } from '../first-property/new-customer';
import { type Credentials, TokenService } from '../token-service';
import { AccountLoadError, isEmailTaken } from './failure-text';
import { PARTNER_OFFER_KEYS, keptPartnerOffer } from './partner-offer';
import { type LinkedPro, SignUpState } from './sign-up-state';

/** These keys stay for the next account: they belong to the person at the device. */
const KEPT = [APPLIED_GIFT_CODE, ...PARTNER_OFFER_KEYS];
const YEAR = 365 * 24 * 60 * 60 * 1000;
/** How long recording the session may hold up a sign-in, in ms. */
const RECORD_TIME_LIMIT = 3000;

/** Gives the address at which the application starts anew. Called once the account is known. */
export type FirstPage = () => string | Promise<string>;

interface Entry {
  isNew?: boolean;
  isGuest?: boolean;
  firstPage?: FirstPage;
  pro?: LinkedPro;
  /** If set, the caller has more to write, and starts the application anew itself if `hasChangedAccount`. */
  staysOnPage?: boolean;
}

/**
 * The ways into an account. When one of them has resolved, the account is loaded, and everything shown is read anew for
 * it. The event "auth:complete" tells code that keeps data of its own.
 *
 * If another account was signed in before, even a guest's, the application starts anew instead, at `firstPage` or else
 * at the Overview page. The promise then never settles, and the caller has nothing more to do.
 */
@Injectable({ providedIn: 'root' })
export class Auth {
  private readonly http = inject(HttpClientService);
  private readonly tokens = inject(TokenService);
  private readonly state = inject(AuthState);
  private readonly traces = inject(AccountTraces);
  private readonly queries = inject(QueryClient);
  private readonly me = inject(MeService);
  private readonly client = inject(ClientService);
  private readonly farewell = inject(Farewell);
  private readonly confirmService = inject(ConfirmService);
  private readonly handover = inject(Handover);
  private readonly theme = inject(ThemeService);
  private readonly session = inject(VeskSessionService);
  private readonly utm = inject(UtmService);
  private readonly events = inject(EventsService);
  private readonly viewer = inject(Viewer);
  private readonly signUpState = inject(SignUpState);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly codes = inject(CodesService);

  readonly isAuthenticated = this.state.signedIn;

  /** Whether data of another account may still be in memory. */
  private mustStartAnew = false;
  /** The e-mail addresses of sign-ups that were neither refused nor completed. */
  private readonly perhapsCreated = new Set<string>();

  /** Signs in. Guests with properties, and people whose link is for another account, may refuse: then null. */
  async login(credentials: Credentials, firstPage?: FirstPage): Promise<TokenResponse | null> {
    const token = await this.tokens.ofCustomer(credentials);
    // A sign-in by Google or Apple may lead to the guest's present account.
    const isOwn = Number(token.customer_id) === this.viewer.accountId();
    const mayLeave = () =>
      'auth_token' in credentials ? this.mayFollowLink(token) : this.mayLeaveGuest(token);
    if (!isOwn && !(await mayLeave())) return null;
    const isNew = !isOwn && !!token.is_new_user;
    await this.enter(credentials, token, { isNew, firstPage });
    // The same account is not new, so it is not asked for its first property again.
    return { ...token, is_new_user: isNew };
  }

  /**
   * Creates an account and signs in to it. After a lost answer, the next try goes on with the same account. Like
   * `login`, resolves with null for guests who prefer to stay.
   */
  async signUp(customer: NewCustomer, entry: Entry = {}): Promise<TokenResponse | null> {
    if (!(await this.farewell.mayLeave({ confirmText: 'Create Account' }))) return null;
    const proId = entry.pro?.hkId;
    const { email, password, account_type: type } = customer;
    const credentials = { username: email, password };
    const refusal = await this.createCustomer(customer, entry.isGuest ? credentials : undefined, proId);
    const token = await this.tokens.ofCustomer(credentials, proId).catch((error: unknown) => {
      throw refusal && isRefusal(error) ? refusal : error;
    });
    await this.enter(credentials, token, { ...entry, isNew: true });
    this.perhapsCreated.delete(email);
    this.theme.saveVariantToMetadata();
    // Corrects the type if an earlier try has created the account.
    if (refusal && type !== 'pro' && type !== (await this.me.getAccType()))
      await this.client.saveClientSettings({ profile: { account_type: type } });
    return token;
  }

  /** Whether another account was signed in before, in this run of the application. */
  hasChangedAccount(): boolean {
    return this.mustStartAnew;
  }

  /** Asks the back end to mail a link for choosing a new password. */
  async recoverPassword(email: string): Promise<void> {
    await this.postAsApplication(`${environment.api_secure}api/v1/customers/recover-password`, { email });
  }

  /** Sets the password of the account to which the mail with this token was sent. Resolves with its e-mail address. */
  async resetPassword(token: string, password: string): Promise<string> {
    const { email } = await this.postAsApplication<{ email: string }>(
      `${environment.api_secure}api/v1/customers/change-password`,
      { password, confirm_password: password, reset_password_token: token },
    );
    return email;
  }

  /** The user stays signed in. */
  async changePassword(change: {
    password: string;
    confirm_password: string;
    current_password: string;
  }): Promise<void> {
    await this.http.post(`${environment.api_secure}api/v1/customers/change-password`, change);
  }

  /** The e-mail address of the account with this phone number and property, if the back end reveals it. */
  async recoverUsername(phone: string, address1: string, zipcode: string): Promise<string | undefined> {
    const body = { phone, address: { address1, zipcode } };
    const answer = await this.http.post<{ email?: string } | null>('api/v1/customer/recover-email', body);
    return answer?.email;
  }

  /** Resolves with the refusal if an earlier try may have taken the e-mail address. */
  private async createCustomer(
    customer: NewCustomer,
    credentials?: Credentials,
    proId?: number,
  ): Promise<unknown> {
    const { access_token } = await this.tokens.ofApplication(credentials, proId);
    // Not translated: a value of the back end.
    const body = { customer: { booked_via: 'Self Booking', ...customer } };
    const wasTried = this.perhapsCreated.has(customer.email);
    this.perhapsCreated.add(customer.email);
    try {
      await this.http.post('api/v1/customers', body, undefined, `bearer ${access_token}`);
      return undefined;
    } catch (error) {
      if (wasTried && isEmailTaken(error)) return error;
      if (!wasTried && isRefusal(error)) this.perhapsCreated.delete(customer.email);
      throw error;
    }
  }

  private async enter(
    credentials: Credentials,
    { access_token, token_type, customer_id, is_new_user }: TokenResponse,
    { isNew, isGuest = false, firstPage, pro, staysOnPage }: Entry,
  ): Promise<void> {
    const hasEnded = this.state.hasEnded();
    const isBack = hasEnded
      ? await this.isSameUser(`${token_type} ${access_token}`)
      : Number(customer_id) === this.viewer.accountId();
    if (this.state.signedIn() && !isBack) {
      this.mustStartAnew = true;
      forgetAllQueues();
      await this.traces.remove(KEPT);
    }
    this.state.store(access_token, token_type, isGuest);
    if (pro) this.signUpState.keepPro(pro);
    // Keeps the page and its input if people sign in again after their session has ended.
    if (hasEnded && isBack) this.queries.markAllOld();
    else this.queries.reset();
    const account = await this.loadAccount();
    const offer = keptPartnerOffer()?.code;
    if (offer) await this.codes.acceptPartnerOffer(offer).catch(() => undefined);
    // The platform's own web site reads this cookie.
    writeCookie('vesk_logged_in', 'true', new Date(Date.now() + YEAR));
    if ('username' in credentials) this.utm.copyToLocalStorage();
    const recorded = this.recordSession(account.customer_account.id);
    if (is_new_user) this.handover.leave(NEW_CUSTOMER_PAGE, account.customer_account.id);
    // Accounts for homes get the goals, too: they may become accounts for rentals later.
    const chosen = isNew && this.onboarding.chooseAllGoals();
    if (this.mustStartAnew) {
      await Promise.all([recorded, chosen]);
      if (staysOnPage) return;
      location.assign(is_new_user ? `/${NEW_CUSTOMER_PAGE}` : ((await firstPage?.()) ?? '/overview'));
      return new Promise(() => undefined);
    }
    if (hasEnded) {
      void saveAllQueues();
      this.queries.refreshShown();
    }
    this.events.publish('auth:complete');
  }

  /** Asks first: the link may be a stranger's, whose account would get what the person enters next. */
  private async mayFollowLink(token: TokenResponse): Promise<boolean> {
    if (!this.state.signedIn() || this.state.isGuest()) return this.mayLeaveGuest(token);
    const { current_user, customer_account } = await this.accountOf(
      `${token.token_type} ${token.access_token}`,
    );
    if (customer_account.id === this.viewer.accountId()) return true;
    return this.confirmService.confirm({
      title: 'Change Account?',
      body: translate('This link signs you in as {email}.', { email: current_user.email }),
      confirmText: 'Sign In',
    });
  }

  private mayLeaveGuest({ token_type, access_token }: TokenResponse): Promise<boolean> {
    return this.farewell.mayLeave({
      confirmText: 'Sign In',
      // Reads the other account first: if that fails, the guest keeps their own.
      confirmAction: () => this.isSameUser(`${token_type} ${access_token}`),
    });
  }

  /** Compares users, not accounts: what one user has typed is not for others of the same account. */
  private async isSameUser(authorization: string): Promise<boolean> {
    const { current_user } = await this.accountOf(authorization);
    return current_user.id === this.viewer.userId();
  }

  private accountOf(authorization: string): Promise<MeRecord> {
    return this.http.get('api/v1/customer/me', undefined, authorization);
  }

  private async loadAccount() {
    try {
      return await this.me.load(true);
    } catch (error) {
      // Signs out again: without a loaded account, nobody is signed in.
      this.state.remove();
      throw isUnanswered(error) ? error : new AccountLoadError(error);
    }
  }

  /** Ties the visitor's session to the account. If this fails, the sign-in goes on. */
  private async recordSession(accountId: number): Promise<void> {
    if (!environment.session_record_url) return;
    const record = {
      record_type: 'customer',
      record_id: accountId,
      session_id: this.session.configureVeskSessionCookie(),
    };
    await this.http.post(environment.session_record_url, record, RECORD_TIME_LIMIT).catch(() => undefined);
  }

  private async postAsApplication<T>(address: string, body: object): Promise<T> {
    const { access_token } = await this.tokens.ofApplication();
    return this.http.post<T>(address, body, undefined, `bearer ${access_token}`);
  }
}
