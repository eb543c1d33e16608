import { Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import type { AccountType } from '~/models/account-type';
import type { SelectItem } from '~/models/select-item';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ClientService } from '../shared/client-service';
import { AccountTypeService } from './account-type-service';

const ACCOUNT_TYPES: SelectItem<AccountType>[] = [
  { value: 'regular', viewValue: 'For my Home' },
  { value: 'rental', viewValue: 'I Manage an Airbnb/Rental' },
  { value: 'company', viewValue: 'For an Office' },
];

/** Changes what the account is used for, and switches simple mode. */
@Component({
  selector: 'app-account-type-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ForAdminsComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    PrefetchDirective,
    RadioButtonComponent,
  ],
  template: `
    <app-page title="Edit Account Type" canGoBack>
      @if (settings.data()) {
        <form class="fields" [veskForm]="submission" admins>
          <vesk-card>
            <div class="fields">
              <vesk-radio-button
                label="What are you using VESK for?"
                [items]="accountTypes"
                [form]="form.controls.type"
              />
              <vesk-checkbox label="Simple Mode" [form]="form.controls.simpleMode" />
            </div>
          </vesk-card>
          <app-for-admins>
            <vesk-button class="primary" text="Save Account Type" prefetch="success" [action]="save" />
          </app-for-admins>
        </form>
      } @else {
        <vesk-load-error [query]="settings" />
      }
    </app-page>
  `,
})
export class AccountTypePage {
  private readonly client = inject(ClientService);
  private readonly types = inject(AccountTypeService);
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);

  protected readonly accountTypes = ACCOUNT_TYPES;
  protected readonly settings = query(() => this.client.settings);
  protected readonly form = new FormGroup({
    type: new FormControl<AccountType>('regular', { nonNullable: true }),
    simpleMode: new FormControl(true, { nonNullable: true }),
  });
  protected readonly submission = new Submission(this.form, () => {
    const settings = this.settings.data();
    return (
      settings && { type: settings.profile.account_type, simpleMode: !settings.feature_flag.advanced_mode }
    );
  });

  constructor() {
    // Matches the two fields: only rental accounts have an advanced mode.
    const { type, simpleMode } = this.form.controls;
    type.valueChanges.subscribe((chosen) => {
      if (type.dirty && chosen !== 'rental') this.submission.restore({ simpleMode: true });
    });
    simpleMode.valueChanges.subscribe((isSimple) => {
      if (simpleMode.dirty && !isSimple) this.submission.restore({ type: 'rental' });
    });
  }

  protected readonly save = async () => {
    if (this.form.dirty) {
      // Saves type and mode together, so first reads both anew.
      await this.submission.renew(this.settings);
      const { type, simpleMode } = this.form.getRawValue();
      await this.types.changeAccountType(type, { advanced_mode: !simpleMode });
    }
    await this.panel.replacePage(this.params, 'success', {
      header: 'Account Type Updated',
      buttonText: 'Ok',
      buttonRoute: 'more',
    });
  };
}
