import { Component, signal } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** Says where to send money by ACH or wire. Empty if the deployment names no account. */
@Component({
  selector: 'app-transfer-details',
  imports: [CardComponent, ImageComponent, TranslatePipe],
  templateUrl: './transfer-details-component.html',
  styleUrls: ['../shared/money-page.scss', './transfer-details-component.scss'],
})
export class TransferDetailsComponent {
  protected readonly pricing = environment.web_site && `${environment.web_site}/pricing`;
  protected readonly numbers = [
    { label: 'Routing (for wire and ACH both):', value: environment.transfer_routing_number },
    { label: 'Account:', value: environment.transfer_account_number },
  ];
  protected readonly isKnown = this.numbers.every(({ value }) => value);
  protected readonly moreInfo = [
    { label: 'Recipient:', value: environment.transfer_recipient_name },
    { label: 'Recipient Address:', value: environment.transfer_recipient_address },
    { label: 'Bank:', value: environment.transfer_bank_name },
    { label: 'Bank Address:', value: environment.transfer_bank_address },
  ].filter(({ value }) => value);

  protected readonly showMoreInfo = signal(false);
}
