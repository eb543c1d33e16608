import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { formatCents } from '~/core/format/v-currency-pipe';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { PageComponent } from '~/shell/page/page-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ChoiceCardComponent } from '~/ui-kit/layout/choice-card/choice-card-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { pagePro } from '../paying/page-pro';

/** The next steps after a person with an employer's credit has added a first pro. Parameters: `proId`, `addressId`. */
@Component({
  selector: 'app-get-started-pro-added-page',
  imports: [ChoiceCardComponent, LoadErrorComponent, PageComponent, TextComponent, TranslatePipe],
  template: `
    <app-page title="Pro Added" padding="none">
      @if (payee.pro(); as pro) {
        @let name = pro.first_name;
        <div class="cards">
          <p class="intro body-inline">
            @if (creditLine(); as line) {
              <vesk-text markup [body]="line" />
            }
            {{ 'Do you want to send {name} payment now or later?' | translate: { name } }}
          </p>
          <vesk-choice-card
            image="assets/img/payment-method.svg"
            [name]="'Send Payment' | translate"
            (chosen)="goToSendPayment()"
          >
            {{ "We'll send {name} an email to accept the payment." | translate: { name } }}
          </vesk-choice-card>
          <vesk-choice-card
            image="assets/img/checkmark-calendar.svg"
            [name]="'Send Job Request' | translate"
            (chosen)="goToSendJobRequest()"
          >
            {{
              'Send a job request so {name} can accept and receive payment once it is completed.'
                | translate: { name }
            }}
          </vesk-choice-card>
          <vesk-choice-card
            image="assets/img/app.svg"
            [name]="'View the App' | translate"
            (chosen)="goToViewApp()"
          >
            {{ 'Setup checklists, get maintenance suggestions & more.' | translate }}
          </vesk-choice-card>
        </div>
      } @else {
        <vesk-load-error [query]="payee.pros" />
      }
    </app-page>
  `,
  styleUrl: '../paying/_paying.scss',
})
export class GetStartedProAddedPage {
  private readonly billing = inject(AccountBillingService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly addressId = inject(PageParams).get<number>('addressId');

  protected readonly payee = pagePro();
  private readonly balance = query(() => this.billing.balance);
  protected readonly creditLine = computed(() => {
    const cents = this.balance.data()?.balance;
    return cents === undefined
      ? null
      : translate('You have {credit}.', { credit: `<b>${formatCents(cents)}</b>` });
  });

  protected goToSendPayment(): void {
    void this.navCtrl.navigateForward('get-started-send-payment', {
      proId: this.payee.id,
      addressId: this.addressId,
    });
  }

  protected goToSendJobRequest(): void {
    void this.navCtrl.navigateForward('select-category', {
      selectedPro: { id: this.payee.id },
      selectedTab: 'request',
      address: { id: this.addressId },
    });
  }

  protected goToViewApp(): void {
    void this.navCtrl.navigateForward('overview');
  }
}
