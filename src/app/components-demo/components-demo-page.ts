import { Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { MeService } from '~/account/shared/me-service';
import { query } from '~/core/data/query';
import type { SelectItem } from '~/models/select-item';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { AutoCompleteComponent } from '~/ui-kit/elements/auto-complete/auto-complete-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { DatepickerComponent } from '~/ui-kit/elements/datepicker/datepicker-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { InputInternationalPhoneComponent } from '~/ui-kit/elements/input-international-phone/input-international-phone-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';

const items = (name: string, count: number): SelectItem<string>[] =>
  Array.from({ length: count }, (_, index) => ({
    value: `${name.toLowerCase()}${index + 1}`,
    viewValue: `${name} option ${index + 1}`,
  }));
const text = (value = '') => new FormControl(value, { nonNullable: true });

/** The form fields of the kit at work, filled and empty, on the account's own contact details. For developers. */
@Component({
  selector: 'app-components-demo-page',
  imports: [
    FormDirective,
    AlertComponent,
    AutoCompleteComponent,
    ButtonComponent,
    CheckboxComponent,
    DatepickerComponent,
    ErrorMessageComponent,
    InputComponent,
    InputInternationalPhoneComponent,
    LoadErrorComponent,
    RadioButtonComponent,
    RowComponent,
    ScrollWrapperComponent,
    SelectComponent,
    TextComponent,
    TextareaComponent,
    TopNavComponent,
    WrapperComponent,
  ],
  templateUrl: './components-demo-page.html',
})
export class ComponentsDemoPage {
  private readonly client = inject(ClientService);
  private readonly me = inject(MeService);
  private readonly panel = inject(RightSidePanelService);

  protected readonly settings = query(() => this.client.settings);

  /** Two fields of most kinds: one filled, one empty with a helper text. */
  protected readonly form = new FormGroup({
    companyName: text(),
    phone: text(),
    textarea: text('Textarea text'),
    // The list for one choice and the list for several share this control.
    select: new FormControl<string | string[]>('select1'),
    autocomplete: text('option1'),
    datepicker: new FormControl(new Date()),
    radio: text('radio1'),
    inputEmpty: text(),
    textareaEmpty: text(),
    phoneEmpty: text(),
    selectEmpty: text(),
    autocompleteEmpty: text(),
    datepickerEmpty: new FormControl<Date | null>(null),
  });

  protected readonly selectItems = items('Select', 10);
  protected readonly radioItems = items('Radio', 3);
  protected readonly checkboxItems = items('Checkbox', 2);
  protected readonly autocompleteItems = [1, 2, 3].map((number) => ({
    value: `option${number}`,
    display: `Autocomplete option ${number}`,
  }));
  protected readonly alerts = ['Yellow', 'Green', 'Light green', 'Red', 'Grey', 'Blue'].map((color) => ({
    text: `${color} alert`,
    background: `${color.toLowerCase().replace(' ', '-')}-background`,
  }));

  protected readonly submission = new Submission(this.form, () => {
    const profile = this.settings.data()?.profile;
    return profile && { companyName: profile.account_name, phone: profile.phone };
  });

  protected readonly save = this.submission.action(async () => {
    const { companyName: account_name, phone } = this.form.getRawValue();
    await this.client.saveClientSettings({ profile: { account_name, phone } });
    await this.me.load(true);
    await this.panel.navigateTo('success', {
      header: 'Contact Info Saved',
      buttonText: 'Ok',
      buttonRoute: 'more',
    });
  });
}
