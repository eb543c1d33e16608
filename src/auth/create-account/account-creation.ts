import { inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { MeService } from '~/account/shared/me-service';
import { assignBookingExperiment } from '~/booking/shared/booking-experiment';
import { AnalyticsService } from '~/core/analytics/analytics-service';
import { Steps } from '~/core/data/steps';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { AccountMetadata } from '~/core/session/account-metadata';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { TranslationService } from '~/core/translation/translation-service';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { Auth } from '../shared/auth';
import type { LinkedPro } from '../shared/sign-up-state';
import { accountTypeOf, nextFlowOf, type SignUpAnswers, type SignUpFlow } from './sign-up-answers';

/**
 * Creates an account from the answers, signs in to it and opens the next page. If a step fails, the next try goes on
 * from there. Create the object where `inject()` works.
 */
export class AccountCreation {
  private readonly auth = inject(Auth);
  private readonly client = inject(ClientService);
  private readonly me = inject(MeService);
  private readonly metadata = inject(AccountMetadata);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly analytics = inject(AnalyticsService);
  private readonly translations = inject(TranslationService);
  private readonly storage = inject(VeskStorage);
  private readonly navCtrl = inject(CustomNavController);
  private readonly steps = new Steps();

  constructor(
    private readonly flow: SignUpFlow,
    private readonly pro?: LinkedPro,
  ) {}

  /** Resolves with false if a guest with properties prefers to stay a guest. */
  async createUser(answers: SignUpAnswers): Promise<boolean> {
    const customer = { ...this.customerOf(answers), password: answers.password };
    const token = await this.steps.run('account', () =>
      this.auth.signUp(customer, { pro: this.pro, staysOnPage: true }),
    );
    if (!token) this.steps.forget('account');
    return token !== null;
  }

  /** Saves the answers, and opens the next page. */
  async finish(answers: SignUpAnswers): Promise<void> {
    const { language, email, type } = answers;
    const { id } = (await this.client.getMe()).customer_account;
    await this.steps.run('customer', () => this.updateCustomer(id, answers));
    if (type === 'rental') await this.steps.run('business', () => this.saveBusiness(answers));
    await this.steps.run('language', () => this.metadata.addMetadata('language', language));
    await this.translations.setLanguage(language);
    if (this.flow !== 'developer') await this.steps.run('type', () => this.saveAccountType(answers));
    for (const key of ['firstName', 'lastName', 'email'] as const) localStorage.setItem(key, answers[key]);
    assignBookingExperiment({ id, email, isRental: type === 'rental' });

    const record = await this.me.load(true);
    const { first_name: firstName, last_name: lastName } = this.customerOf(answers);
    this.analytics.trackUpfluenceSignup({
      customerId: id,
      firstName,
      lastName,
      email,
      accountType: type || 'regular',
    });

    const flow = nextFlowOf(this.flow, answers);
    const rentalPage = this.onboarding.isOfferedTo(record) ? 'overview' : 'rental-get-started';
    const page = flow === 'rental' ? rentalPage : `add-first-property/${flow}`;
    if (this.auth.hasChangedAccount()) location.assign(`/${page}`);
    else await this.navCtrl.navigateForward(page);
  }

  private customerOf(answers: SignUpAnswers) {
    const account_type = accountTypeOf(this.flow, answers);
    return {
      email: answers.email.trim(),
      first_name: answers.firstName.trim(),
      last_name: answers.lastName.trim(),
      account_type,
      account_name: account_type === 'rental' ? answers.accountName.trim() : '',
    };
  }

  private async updateCustomer(id: number, answers: SignUpAnswers): Promise<void> {
    const stored = await this.client.updateCustomer(
      { customer: { developer: this.flow === 'developer' } },
      id,
    );
    // Not translated: a value of the back end.
    const customer = { booked_via: 'Self Booking', ...this.customerOf(answers), customer_id: id, ...stored };
    await this.storage.save('cartMetadata', { customer });
  }

  private saveBusiness({ numberOfProperties, ownerType }: SignUpAnswers): Promise<void> {
    const answers = [
      { question: 'How many rental properties do you manage?', answer: numberOfProperties },
      { question: 'Describe your business:', answer: ownerType },
    ];
    return this.metadata.addMetadata('ca-create-account-page', JSON.stringify(answers));
  }

  private async saveAccountType(answers: SignUpAnswers): Promise<void> {
    const settings = await this.client.getClientSettings();
    await this.client.saveClientSettings({
      ...settings,
      profile: { ...settings.profile, account_type: accountTypeOf(this.flow, answers) },
      invoices: { alt_email: settings.invoices.alt_email || null },
    });
  }
}
