import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/client-service';
import { MeService } from '~/account/me-service';
import { environment } from '~/core/environment/environment';
import { EventsService } from '~/core/events/events-service';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import type { AccountType } from '~/models/account-type';
import type { NewCustomer } from '~/models/customer';
import { AboutThisPageService } from '~/onboarding/about-this-page-service';
import { OnboardingProvider } from '~/onboarding/onboarding-provider';
import { Auth } from './auth';

export type GuestType = Extract<AccountType, 'rental' | 'regular' | 'company'>;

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
  private readonly onboarding = inject(OnboardingProvider);
  private readonly aboutThisPage = inject(AboutThisPageService);

  /** Who books says who they are first. A partner's guests do so when they pay. */
  mustSignUpToBook(): boolean {
    return this.state.isGuest() && !localStorage.getItem('customFlowName');
  }

  /** A visitor's answer opens an account. Guests who answer anew keep theirs, with everything in it. */
  async chooseType(type: GuestType): Promise<void> {
    if (this.state.isGuest()) {
      await this.client.saveClientSettings({ profile: { account_type: type } });
      this.events.publish('auth:type-selected');
    } else {
      await this.createGuestAccount(type);
      void this.onboarding.chooseAllGoals();
    }
  }

  /** For links and forms that need an account: visitors get one, everybody else keeps theirs. */
  async ensureAccount(type: GuestType, customer?: Partial<NewCustomer>): Promise<void> {
    if (this.auth.isAuthenticated()) return;
    await this.createGuestAccount(type, customer);
    if (type === 'rental') void this.onboarding.chooseAllGoals();
  }

  /** Creates the account and signs in to it. The menu and the page follow the type at once. */
  private async createGuestAccount(type: GuestType, customer?: Partial<NewCustomer>): Promise<void> {
    this.viewer.chooseVisitorType(type);
    localStorage.setItem('hasCard', 'false');
    this.aboutThisPage.introduceAll();
    this.events.publish('auth:type-selected');
    try {
      const guest = {
        email: this.generateGuestEmail(),
        password: environment.guest_password,
        first_name: 'Guest',
        last_name: '',
        account_type: type,
        ...customer,
      };
      await this.auth.signUp(guest, true);
    } catch (error) {
      this.viewer.chooseVisitorType(null);
      for (const key of ['hasCard', 'aboutThisPageData']) localStorage.removeItem(key);
      this.events.publish('updateMenu');
      throw error;
    }
  }

  /** Makes the guest's account a full one. It may be called again after a failure. */
  async convert(person: {
    email: string;
    password: string;
    first_name: string;
    last_name: string;
  }): Promise<void> {
    const { customer_account: account } = await this.client.getMe();
    await this.client.updateCustomer({ customer: person }, account.id);
    this.state.setGuest(false);
    // The account is saved, whatever becomes of reading it again.
    await this.me.load(true).catch(() => undefined);
    this.events.publish('auth:complete');
  }

  /** All guests have one password, so the address is the secret. */
  generateGuestEmail(): string {
    const values = crypto.getRandomValues(new Uint32Array(12));
    const name = Array.from(values, (value) => CHARACTERS[value % CHARACTERS.length]).join('');
    return `${name}${Date.now().toString(36)}@${environment.guest_email_domain}`;
  }
}
