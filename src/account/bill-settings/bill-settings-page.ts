import { Component, computed, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { billEmailOf } from '../shared/bill-email';
import { ClientService } from '../shared/client-service';

/** Sets the e-mail address for the bills of the account's pros. */
@Component({
  selector: 'app-bill-settings-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    ForAdminsComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
  ],
  template: `
    <app-page title="Bill Settings" titleInPanel="Bill" canGoBack>
      @if (stored()) {
        <form class="fields" [veskForm]="submission" admins>
          <vesk-card>
            <vesk-input
              label="Email to send bills to"
              icon="assets/svg/mail.svg"
              type="email"
              errorMessage="Please enter a valid email."
              [form]="email"
            />
          </vesk-card>
          <app-for-admins><vesk-button class="primary" text="Save Changes" [action]="save" /></app-for-admins>
          <vesk-error-message [text]="submission.error()" />
        </form>
      } @else {
        <vesk-load-error [query]="reads" />
      }
    </app-page>
  `,
})
export class BillSettingsPage {
  private readonly client = inject(ClientService);
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);

  private readonly settings = query(() => this.client.settings);
  private readonly me = query(() => this.client.me);
  protected readonly reads = together(this.settings, this.me);
  protected readonly email = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, CustomValidators.validateEmail],
  });
  protected readonly stored = computed(() => {
    const [settings, me] = [this.settings.data(), this.me.data()];
    return settings && me && { email: billEmailOf(settings, me) };
  });
  protected readonly submission = new Submission(new FormGroup({ email: this.email }), this.stored);

  protected readonly save = this.submission.action(async () => {
    await this.client.saveClientSettings({ invoices: { alt_email: this.email.value.trim() } });
    await this.panel.returnTo(this.params, 'bills');
  });
}
