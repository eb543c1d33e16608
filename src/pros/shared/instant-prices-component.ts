/*
 * Shows what each given service costs under the selected frequency and way of billing. The
 * `services` input and the two selection signals feed `prices`, which is worked out again when one
 * of them changes. The parent supplies the services and the title, and does any editing itself
 * when `edit` fires.
 */
import { Component, computed, input, output, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { NoTeamAddressService } from '~/models/no-team-address-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { choices } from '../find-new-pro/criteria';
import { type ChargeType, type Frequency, getPrice } from '../find-new-pro/instant-price';

/**
 * The prices that are offered to a pro at once, by frequency and way of billing. Neither choice is stored. The
 * component's content stands on top.
 */
@Component({
  selector: 'app-instant-prices',
  imports: [
    ServiceTitlePipe,
    CardComponent,
    FormsModule,
    RadioButtonComponent,
    TextComponent,
    TranslatePipe,
    VCurrencyPipe,
  ],
  templateUrl: './instant-prices-component.html',
  styleUrl: '../find-new-pro/find-new-pro.scss',
})
export class InstantPricesComponent {
  readonly services = input.required<readonly NoTeamAddressService[]>();
  readonly pricesTitle = input.required<string>();
  readonly canEdit = input(false);
  /**
   * Carries no value: it only tells the parent that editing was asked for.
   */
  readonly edit = output();

  /**
   * The first item of each pair is the value that goes to `getPrice`, the second its label. The
   * type argument keeps the values within `Frequency`.
   */
  protected readonly frequencies = choices<Frequency>(
    ['every_week', 'Recurring'],
    ['once', 'One Time'],
    ['same_day_cleaning', 'Same Day'],
  );
  protected readonly chargeTypes = choices<ChargeType>(
    ['charge_before', 'Charge Before'],
    ['charge_after', 'Charge After'],
  );
  /**
   * Both selections start at the first entry of their list, so there is a price to show before the
   * person chooses.
   */
  protected readonly frequency = signal<Frequency>('every_week');
  protected readonly chargeType = signal<ChargeType>('charge_before');

  /**
   * Keeps the service beside its amount, so both can be shown from one entry.
   */
  protected readonly prices = computed(() =>
    this.services().map((service) => ({
      service,
      cents: getPrice(service, this.frequency(), this.chargeType()),
    })),
  );
}
