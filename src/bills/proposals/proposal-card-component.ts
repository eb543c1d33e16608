import { TitleCasePipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { Proposal } from '~/models/proposal';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TelephonePipe } from '~/ui-kit/layout/pipes/telephone-pipe';
import { streetLine } from '../bill-facts';

/** A proposal as a document. The component's content follows the signature. */
@Component({
  selector: 'app-proposal-card',
  imports: [
    CardComponent,
    ParseDateTimePipe,
    ServiceTitlePipe,
    TelephonePipe,
    TitleCasePipe,
    TranslatePipe,
    VCurrencyPipe,
  ],
  template: `
    @let pro = proposal().team.owner;
    @let client = proposal().customer.name;
    @let date = proposal().created_at | parseDateTime: 'MMM d' : 'local';
    <vesk-card>
      <h2 class="header-inline">{{ 'Proposal From' | translate }}</h2>
      <address>
        <b>{{ pro.name }}</b>
        <span>{{ pro.email }}</span>
        <span>{{ pro.phone | telephone }}</span>
      </address>
      <p class="line">
        <span>{{
          'To: {name}' | translate: { name: form() === 'thumbnail' ? client : (client | titlecase) }
        }}</span>
        <span class="muted">{{ form() === 'pending' ? date : ('Sent {date}' | translate: { date }) }}</span>
      </p>
      @if (validAt(); as line) {
        <p class="muted">{{ line }}</p>
      }
      <p class="line heads muted">
        <span>{{ 'Service' | translate }}</span>
        <span>{{ 'Cost' | translate }}</span>
      </p>
      <div class="item">
        <p class="line">
          <b>{{ proposal().service_details.service_name | serviceTitle }}</b>
          <b>{{ proposal().service_details.price | vcurrency }}</b>
        </p>
        <p class="description">{{ proposal().description }}</p>
      </div>
      <p class="thanks muted">{{ 'We are proud to offer this option for 30 days:' | translate }}</p>
      <p class="signature">{{ pro.name }}</p>
      <div class="answers"><ng-content /></div>
    </vesk-card>
  `,
  styleUrl: './proposal-card-component.scss',
})
export class ProposalCardComponent {
  readonly proposal = input.required<Proposal>();
  /** The three forms differ in a few words. */
  readonly form = input.required<'pending' | 'accepted' | 'thumbnail'>();

  protected readonly validAt = computed(() => {
    const [first, second] = this.proposal().customer.addresses ?? [];
    if (first && !second) return translate('Valid At: {address}', { address: streetLine(first) });
    if (!first && this.form() !== 'accepted') return null;
    return translate(this.form() === 'thumbnail' ? 'Valid At: All Addresses' : 'Valid At: All Properties');
  });
}
