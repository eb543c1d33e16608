import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { Handover } from '~/core/storage/handover';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { GoBackButtonComponent } from '../go-back-button-component';
import { GiftRedemption } from '../shared/gift-redemption';

const PAGE = 'use-gift-card';

/** Turns a gift code into credit. */
@Component({
  selector: 'app-use-gift-card-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    GoBackButtonComponent,
    InputComponent,
    PageComponent,
    TranslatePipe,
  ],
  templateUrl: './use-gift-card-page.html',
  styleUrl: '../shared/money-page.scss',
})
export class UseGiftCardPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly handover = inject(Handover);
  private readonly redemption = new GiftRedemption();

  protected readonly form = new FormGroup({
    code: new FormControl(this.handover.take<string>(PAGE) ?? '', {
      nonNullable: true,
      validators: Validators.required,
    }),
  });
  protected readonly submission = new Submission(this.form);

  protected readonly checkGiftCode = this.submission.action(async () => {
    const { code } = this.form.getRawValue();
    await this.redemption.redeem(code, () => {
      // Passes the unused code on, so that the other account can redeem it.
      this.handover.leave(PAGE, code);
      return `/${PAGE}`;
    });
    await this.panel.replacePage(this.params, 'success', {
      header: 'Gift Code Applied!',
      body: 'The credit has been applied to your account and will automatically apply to your next scheduled job. You can see the credit anytime in your billing history.',
      buttonText: 'Ok',
      buttonRoute: 'more',
    });
  });
}
