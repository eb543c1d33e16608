/*
 * Offers three ways to begin: adding a known pro, finding a new one, or looking around the app.
 * Above the choices, `creditLine` tells how much credit the person has and, where known, which
 * employer it came from; the line appears once the balance has loaded, and the choices do not wait
 * for it. Finding a pro is the one choice that may need a request before it navigates, because the
 * booking is opened for a particular property.
 */
import { Component, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { formatCents } from '~/core/format/v-currency-pipe';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { pressAction } from '~/core/util/press-action';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { PageComponent } from '~/shell/page/page-component';
import { escapeHtml } from '~/ui-kit/elements/text/escape-html';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ChoiceCardComponent } from '~/ui-kit/layout/choice-card/choice-card-component';

/** Welcomes a person with credit from an employer. Parameter: `address` (`{ id }`), the property to book for. */
@Component({
  selector: 'app-get-started-page',
  imports: [ChoiceCardComponent, PageComponent, TextComponent, TranslatePipe],
  template: `
    <app-page title="Welcome to VESK!" padding="none">
      <div class="cards">
        @if (creditLine(); as line) {
          <p class="intro"><vesk-text markup [body]="line" /></p>
        }
        <p class="intro secondary-body-inline">
          {{
            "VESK works best with your own pros. If you don't have one, ask a neighbor or friend for a referral as a first step."
              | translate
          }}
        </p>
        <vesk-choice-card
          image="assets/img/user.svg"
          [name]="'Add Pro' | translate"
          [helper]="'(recommended)' | translate"
          (chosen)="goToAddPro()"
        >
          {{
            "Pros receive an email when you send a payment. For them it's similar to accepting credit card or Venmo."
              | translate
          }}
        </vesk-choice-card>
        <vesk-choice-card
          image="assets/icon/searching.svg"
          [name]="'Find New Pro' | translate"
          (chosen)="goToFindNewPro()"
        >
          {{
            "If you don't have anyone with a referral, use our tools to find a pro to help you." | translate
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
    </app-page>
  `,
  styleUrl: '../paying/_paying.scss',
})
export class GetStartedPage {
  private readonly billing = inject(AccountBillingService);
  private readonly client = inject(ClientService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly params = inject(PageParams);
  private readonly queries = inject(QueryClient);

  private readonly balance = query(() => this.billing.balance);
  /**
   * Null until there is a balance, which keeps the paragraph out of the template. The wording
   * depends on the employer's name: a balance of 5000 with a first detail from "Acme" gives the
   * sentence naming Acme, while a missing detail, account or name gives the shorter one.
   */
  protected readonly creditLine = computed(() => {
    const balance = this.balance.data();
    if (!balance) return null;
    const credit = `<b>${formatCents(balance.balance)}</b>`;
    // The template renders this line as markup for the sake of the bold amount, so the name has to
    // be escaped: `A<B` must show as text and not begin a tag. The first balance detail alone is
    // looked at, even if there are several.
    const employer = escapeHtml(balance.balance_details.at(0)?.transferred_from?.account_name ?? '');
    return employer
      ? translate(
          'You have {credit} credit from {employer}. Add a pro to send them payment from your credit.',
          { credit, employer },
        )
      : translate('You have {credit} credit. Add a pro to send them payment from your credit.', { credit });
  });

  /**
   * An `address` parameter wins, and then no properties are fetched. Without it, the first of the
   * person's properties is used.
   */
  protected readonly goToFindNewPro = pressAction(async () => {
    const property =
      this.params.get<{ id: number }>('address') ??
      (await this.queries.fetch(this.client.detailedProperties, 0)).at(0);
    // Passes on nothing but the id, so a property with id 7 becomes `{ address: { id: 7 } }`. A
    // person without properties still gets to the booking, with no `address` key at all.
    await this.navCtrl.navigateForward('book-job', property ? { address: { id: property.id } } : {});
  }, 5000);

  /**
   * The flag lets the next page know that the person came from here.
   */
  protected goToAddPro(): void {
    void this.navCtrl.navigateForward('get-started-add-pro', { cameFromGetStartedPage: true });
  }

  protected goToViewApp(): void {
    void this.navCtrl.navigateForward('overview');
  }
}
