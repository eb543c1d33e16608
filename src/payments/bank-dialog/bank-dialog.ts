import { Component, inject } from '@angular/core';
import { HttpClientService } from '~/core/http/http-client-service';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** Replaces the payment provider's dialog, and tells the local back end the result. Closes with true once linked. */
@Component({
  selector: 'app-bank-dialog',
  imports: [ButtonComponent, ImageComponent, TranslatePipe],
  template: `
    <vesk-image class="no-margin badge" width="24" src="assets/img/bank.png" />
    <h2>{{ 'Link a Bank Account' | translate }}</h2>
    <p>{{ 'This is a test bank. No real money moves.' | translate }}</p>
    <div class="buttons stacked">
      <vesk-button class="primary full-width" type="button" text="Link Now" [action]="linkNow" />
      <vesk-button
        class="full-width"
        type="button"
        text="Verify by Microdeposits"
        [action]="linkByDeposits"
      />
      <vesk-button class="full-width" type="button" text="Close" [action]="close" />
    </div>
  `,
  styleUrl: '../../shell/notice.scss',
})
export class BankDialog {
  private readonly http = inject(HttpClientService);
  private readonly modal = inject<ModalRef<boolean>>(ModalRef);
  private readonly setup = inject(PageParams).get<object>('setup');

  protected readonly linkNow = () => this.link('instant');
  protected readonly linkByDeposits = () => this.link('microdeposits');
  protected readonly close = () => this.modal.close(false);

  private async link(verification: 'instant' | 'microdeposits'): Promise<void> {
    this.modal.allowDismissal(false);
    try {
      await this.http.post('api/v1/test-bank/links', { ...this.setup, verification });
      this.modal.close(true);
    } finally {
      this.modal.allowDismissal(true);
    }
  }
}
