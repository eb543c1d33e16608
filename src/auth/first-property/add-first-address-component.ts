import { Component, computed, inject } from '@angular/core';
import { overviewPath } from '~/core/navigation/overview-path';
import { pressAction } from '~/core/util/press-action';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { ClientService } from '~/account/shared/client-service';
import { VeskSessionService } from '~/core/analytics/vesk-session-service';
import { query } from '~/core/data/query';
import { formatCents } from '~/core/format/v-currency-pipe';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { PageComponent } from '~/shell/page/page-component';
import { escapeHtml } from '~/ui-kit/elements/text/escape-html';
import { ImportWaysComponent } from '~/properties/shared/import-ways-component';
import type { SuccessPageParams } from '~/shell/success/success-page-params';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { AuthModalService } from '../shared/auth-modal-service';
import { GuestAccountService } from '../shared/guest-account-service';
import { SignUpState } from '../shared/sign-up-state';
import { type AfterFirstProperty, FirstPropertyFormComponent } from './first-property-form-component';
import { FLOWS, type Flow, type FlowType } from './flows';
import { SocialSignUpReport } from './social-sign-up-report';

const VIEW_APP = 'All VESK features require a property. Please add a property to view the app.';

/** The last step of signing up: adds the first property, and opens the flow's next page. */
@Component({
  selector: 'app-add-first-address',
  imports: [
    CardComponent,
    FirstPropertyFormComponent,
    ImageComponent,
    ImportWaysComponent,
    PageComponent,
    RowComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './add-first-address-component.html',
  styles: `
    p {
      margin: 0;
      text-align: center;
      text-wrap: balance;

      + p {
        margin-top: 4px;
        color: var(--vesk-text-secondary);
        font-size: 13px;
      }
    }
  `,
})
export class AddFirstAddressComponent {
  private readonly guests = inject(GuestAccountService);
  private readonly signUp = inject(SignUpState);
  private readonly client = inject(ClientService);
  private readonly billing = inject(AccountBillingService);
  private readonly authModal = inject(AuthModalService);
  private readonly authState = inject(AuthState);
  private readonly navCtrl = inject(CustomNavController);
  private readonly params = inject(PageParams);

  private readonly flowType = this.params.get<FlowType>('flowType') ?? 'normal';
  private readonly flow: Flow = FLOWS[this.flowType];
  private readonly isToViewApp = this.params.get<boolean>('cameFromRentalOnboardingViewApp') ?? false;

  protected readonly isAnonymous = this.authState.isAnonymous;
  protected readonly isRental = this.flowType === 'rental';
  protected readonly proId = this.flowType === 'private' ? this.signUp.getProId() : undefined;

  private readonly balance = query(() => (this.authState.signedIn() ? this.billing.balance : null));
  /** A sentence about credit, usually from an employer, as HTML. */
  protected readonly credit = computed(() => {
    const { balance = 0, balance_details: [first] = [] } = this.balance.data() ?? {};
    if (balance <= 0) return null;
    const amount = `<strong>${formatCents(balance)}</strong>`;
    const giver = first?.transferred_from?.account_name;
    return giver
      ? translate('You have {amount} in credit from {giver}.', { amount, giver: escapeHtml(giver) })
      : translate('You have {amount} in credit.', { amount });
  });
  protected readonly intro = computed(() => {
    if (this.isToViewApp) return VIEW_APP;
    return this.balance.data()?.balance ? '' : this.flow.intro;
  });

  constructor() {
    void inject(SocialSignUpReport).send();
    inject(VeskSessionService).onboardingFlow = this.flowType;
    this.params.set({ isSelfBooking: true });
  }

  protected readonly ensureAccount = () => this.guests.ensureAccount(this.flow.accountType);

  protected readonly goOn: AfterFirstProperty = async (property, phone) => {
    // People who only want to look around go to the Overview, and keep their account type.
    const { next, flag }: Pick<Flow, 'next' | 'flag'> = this.isToViewApp ? { next: 'overview' } : this.flow;
    if (flag) this.signUp.keepOrigin(flag);
    if (this.isRental && !this.isToViewApp) await this.becomeHost(phone);
    if (next === 'overview') {
      await this.navCtrl.navigateForward(overviewPath(property.id));
    } else if (next === 'success') {
      await this.navCtrl.navigateForward(next, this.developerWelcome());
    } else {
      const values = {
        address: { id: property.id },
        flowType: this.flowType,
        hkId: this.proId,
        isSelfBooking: true,
      };
      await this.navCtrl.navigateForward(next, values);
    }
  };

  protected readonly import = pressAction(async (page: string) => {
    const backPage = 'add-first-property/rental';
    await this.ensureAccount();
    await this.navCtrl.navigateForward(page, {
      backButton: backPage,
      integrationOptionsBackButton: backPage,
    });
  }, 5000);

  protected async logIn(): Promise<void> {
    const outcome = await this.authModal.openAuthModal('sign-in');
    if (!outcome && !this.isAnonymous()) await this.navCtrl.navigateRoot('overview');
  }

  private async becomeHost(phone: string): Promise<void> {
    const { first_name, last_name, email } = (await this.client.getClientSettings()).profile;
    await this.client.saveClientSettings({
      profile: { last_name, first_name, email, phone, account_type: 'rental' },
    });
  }

  private developerWelcome(): SuccessPageParams & PageValues {
    return {
      header: 'Account Created',
      body: "You're ready to start using VESK Developer features.",
      buttonText: 'Ok',
      buttonRoute: 'more/developers',
    };
  }
}
