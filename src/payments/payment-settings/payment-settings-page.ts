import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { ClientSettings } from '~/models/client-settings';
import type { SelectItem } from '~/models/select-item';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { isBeforeFirstBooking } from '../shared/charge-timing';

type ChargeType = NonNullable<ClientSettings['billing']>['charge']['type'];

/** Chooses whether jobs of the platform's pros are charged before or after the work. */
@Component({
  selector: 'app-payment-settings-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    ForAdminsComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    RadioButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './payment-settings-page.html',
  styleUrl: '../shared/money-page.scss',
})
export class PaymentSettingsPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly client = inject(ClientService);

  protected readonly choices: SelectItem<ChargeType>[] = [
    { value: 'before_cleaning', viewValue: 'Charge in advance (save 10%)' },
    { value: 'after_cleaning', viewValue: 'Charge after job' },
  ];
  protected readonly settings = query(() => this.client.settings);
  protected readonly form = new FormGroup({
    setting: new FormControl<ChargeType | null>(null, Validators.required),
  });
  protected readonly submission = new Submission(this.form, () => ({
    setting: this.settings.data()?.billing?.charge.type,
  }));

  protected readonly save = this.submission.action(async () => {
    const type = this.form.controls.setting.value;
    if (!type) return;
    await this.client.saveClientSettings({ billing: { charge: { type } } }).catch((error: unknown) => {
      throw isBeforeFirstBooking(error)
        ? new Error('You can change your payment settings only after booking a job.')
        : error;
    });
    await this.panel.replacePage(this.params, 'success', {
      header: 'Payment Settings Updated',
      buttonText: 'Ok',
      buttonRoute: 'more',
    });
  });
}
