import { Component, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { environment } from '~/core/environment/environment';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PageComponent } from '~/shell/page/page-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';

/** Tells an employer where to send the money that becomes the company credit. */
@Component({
  selector: 'app-employer-add-credit-page',
  imports: [AlertComponent, CardComponent, ImageComponent, LoadErrorComponent, PageComponent, TranslatePipe],
  templateUrl: './employer-add-credit-page.html',
  styleUrl: '../employer-page.scss',
  styles: `
    .address {
      white-space: pre-line;
    }
    h3 {
      margin-top: 8px;
    }
  `,
})
export class EmployerAddCreditPage {
  private readonly client = inject(ClientService);

  protected readonly me = query(() => this.client.me);

  protected readonly routingNumber = environment.transfer_routing_number;
  protected readonly accountNumber = environment.transfer_account_number;
  protected readonly parties = [
    {
      title: 'Beneficiary Info',
      name: environment.transfer_recipient_name,
      address: environment.transfer_recipient_address,
    },
    { title: 'Bank Info', name: environment.transfer_bank_name, address: environment.transfer_bank_address },
  ].filter(({ name, address }) => name || address);

  protected readonly ways = [
    { icon: 'assets/img/send.svg', title: 'ACH Instructions', text: 'Please remit ACH payments to:' },
    { icon: 'assets/img/bank.svg', title: 'Wire Instructions', text: 'Please remit Wire payments to:' },
  ];
}
