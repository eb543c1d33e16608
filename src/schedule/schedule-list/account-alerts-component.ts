import { Component, computed, inject, input } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { Address } from '~/models/address';
import { isOnFile } from '~/payments/shared/payment-methods';
import { PaymentMethodsProvider } from '~/payments/shared/payment-methods-provider';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardNoticeComponent } from '../cards/card-notice-component';

/** Says whether auto-schedule is on at a property, and what the account lacks for its jobs. */
@Component({
  selector: 'app-account-alerts',
  imports: [CardNoticeComponent, TextComponent, TranslatePipe],
  template: `
    @if (viewer.isRental()) {
      <app-card-notice
        [icon]="
          automaticBookingEnabled()
            ? 'assets/img/search-calendar-enabled.svg'
            : 'assets/img/search-calendar-disabled.svg'
        "
      >
        <div class="spread">
          <b>{{ (automaticBookingEnabled() ? 'Auto-Schedule: ON' : 'Auto-Schedule: OFF') | translate }}</b>
          <vesk-text class="link" actionBody="Edit" (action)="goToIntegrations()" />
        </div>
      </app-card-notice>
    }
    @if (lacksCard()) {
      <app-card-notice tone="yellow-background" icon="assets/img/alert.svg">
        <b>{{ 'Payment Info Needed' | translate }}</b>
        <p>
          {{
            'You have auto-schedule enabled but no payment method on file. Please add a payment method to get new Pros from VESK.'
              | translate
          }}
          <vesk-text class="link" actionBody="Add Payment Info" (action)="goToAddCreditCard()" />
        </p>
      </app-card-notice>
    }
    @if (lacksPhone()) {
      <app-card-notice tone="red-background" icon="assets/img/alert.svg">
        <div class="headline urgent">{{ 'Missing Phone number' | translate }}</div>
        <p>
          {{ 'Please add a phone number so your pro can contact you for your upcoming job.' | translate }}
          <vesk-text class="link" actionBody="Add Phone" (action)="panel.navigateTo('contact-info')" />
        </p>
      </app-card-notice>
    }
  `,
  styleUrl: '../cards/cards.scss',
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class AccountAlertsComponent {
  private readonly client = inject(ClientService);
  private readonly payments = inject(PaymentMethodsProvider);
  protected readonly viewer = inject(Viewer);
  protected readonly panel = inject(RightSidePanelService);

  readonly property = input.required<Address>();

  protected readonly automaticBookingEnabled = computed(
    () => !!this.property().address_automatic_booking_setting?.automatic_booking_enabled,
  );
  private readonly methods = query(() => (this.automaticBookingEnabled() ? this.payments.methods : null));
  private readonly settings = query(() => (this.property().plans?.length ? this.client.settings : null));

  // Reports nothing as missing until the answer is there.
  protected readonly lacksCard = computed(() => this.methods.data()?.some(isOnFile) === false);
  protected readonly lacksPhone = computed(() => {
    const settings = this.settings.data();
    return !!settings && !settings.profile.phone;
  });

  protected goToIntegrations(): Promise<void> {
    const addressId = this.property().id;
    return this.panel.navigateTo('automatic-booking-property', { addressId });
  }

  protected goToAddCreditCard(): Promise<void> {
    return this.panel.navigateTo('payment-methods/payment-method-form', { cameFromAutomaticBooking: true });
  }
}
