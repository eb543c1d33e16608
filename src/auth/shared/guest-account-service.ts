import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { MeService } from '~/account/shared/me-service';
import { environment } from '~/core/environment/environment';
import { EventsService } from '~/core/events/events-service';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import type { AccountType } from '~/models/account-type';
import type { NewCustomer } from '~/models/customer';
import { AboutThisPageService } from '~/onboarding/shared/about-this-page-service';
import { Auth } from './auth';

export type GuestType = Extract<AccountType, 'rental' | 'regular' | 'company'>;

/** Set in local storage for an account from a partner's offer, and removed with the account. */
const PARTNER_ACCOUNT = 'isPartnerAccount';
const CHARACTERS = 'abcdefghijklmnopqrstuvwxyz0123456789';

/**
 * Visitors look around with a real account of their own, whose e-mail address is made up. It becomes a full account,
 * with everything in it, once they say who they are.
 */
@Injectable({ providedIn: 'root' })
export class GuestAccountService {
  private readonly auth = inject(Auth);
  private readonly client = inject(ClientService);
  private readonly me = inject(MeService);
  private readonly state = inject(AuthState);
  private readonly viewer = inject(Viewer);
  private readonly events = inject(EventsService);
  private readonly aboutThisPage = inject(AboutThisPageService);

  /** The same e-mail address with every try, so that a guest's account is found again if the first answer was lost. */
  private nextEmail?: string;

  /**
   * A booking needs a real e-mail address. Since all guests share one password, anybody could then open the account, so
   * guests sign up first. Guests of a partner's offer have their own password, and sign up when they pay.
   */
  mustSignUpToBook(): boolean {
    return this.state.isGuest() && localStorage.getItem(PARTNER_ACCOUNT) !== 'true';
  }

  /** Opens an account for a visitor. Guests who answer anew keep theirs, with everything in it. */
  async chooseType(type: GuestType): Promise<void> {
    if (this.state.isGuest()) {
      await this.client.saveClientSettings({ profile: { account_type: type } });
    } else {
      await this.createGuestAccount(type);
    }
  }

  /** Gives visitors an account, for links and forms that need one. Everybody else keeps theirs. */
  async ensureAccount(type: GuestType): Promise<void> {
    if (this.auth.isAuthenticated()) return;
    await this.createGuestAccount(type);
  }

  /** Like `ensureAccount`, for a partner's offer. `customer` has a password that nobody else knows. */
  async ensurePartnerAccount(customer: Partial<NewCustomer> & Pick<NewCustomer, 'password'>): Promise<void> {
    if (this.auth.isAuthenticated()) return;
    await this.createGuestAccount('regular', customer);
    localStorage.setItem(PARTNER_ACCOUNT, 'true');
  }

  /** Creates the account and signs in to it. The menu and the page follow the type at once. */
  private async createGuestAccount(type: GuestType, customer?: Partial<NewCustomer>): Promise<void> {
    this.viewer.chooseVisitorType(type);
    localStorage.removeItem(PARTNER_ACCOUNT);
    localStorage.setItem('hasCard', 'false');
    this.aboutThisPage.introduceAll();
    try {
      const guest = {
        email: (this.nextEmail ??= this.generateGuestEmail()),
        password: environment.guest_password,
        first_name: 'Guest',
        last_name: '',
        account_type: type,
        ...customer,
      };
      await this.auth.signUp(guest, { isGuest: true });
      this.nextEmail = undefined;
    } catch (error) {
      this.viewer.chooseVisitorType(null);
      for (const key of ['hasCard', 'aboutThisPageData']) localStorage.removeItem(key);
      throw error;
    }
  }

  /** Turns the guest's account into a full one. If this fails, it can be called again. */
  async convert(person: {
    email: string;
    password: string;
    first_name: string;
    last_name: string;
  }): Promise<void> {
    const { customer_account: account } = await this.client.getMe();
    await this.client.updateCustomer({ customer: person }, account.id);
    this.state.setGuest(false);
    // Ignores a failed read: the account is saved by now.
    await this.me.load(true).catch(() => undefined);
    this.events.publish('auth:complete');
  }

  /** Makes up an address that nobody can guess, since all guests share one password. */
  generateGuestEmail(): string {
    const values = crypto.getRandomValues(new Uint32Array(12));
    const name = Array.from(values, (value) => CHARACTERS[value % CHARACTERS.length]).join('');
    return `${name}${Date.now().toString(36)}@${environment.guest_email_domain}`;
  }
}
