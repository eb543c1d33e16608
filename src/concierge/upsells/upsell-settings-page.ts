import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { UPSELL_SETTINGS, UpsellSettings, defaultInstructions } from './upsell-settings';

const TOAST_MS = 3000;

const instructions = () => new FormControl('', { nonNullable: true, validators: Validators.required });

/** Sets how to handle each kind of upsell. */
@Component({
  selector: 'app-upsell-settings-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    ForAdminsComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    TextareaComponent,
  ],
  template: `
    <app-page title="Upsell Settings" canGoBack>
      @if (saved.data()) {
        <form class="fields" [veskForm]="submission" admins>
          <vesk-card>
            <div class="fields">
              @for (setting of settings; track setting.key) {
                <vesk-textarea
                  icon="assets/svg/information-circle.svg"
                  [label]="setting.label"
                  [helperText]="setting.placeholder"
                  [errorMessage]="setting.error"
                  [form]="form.controls[setting.field]"
                />
              }
            </div>
          </vesk-card>
          <app-for-admins>
            <vesk-button class="primary" text="Save Settings" [action]="saveSettings" />
          </app-for-admins>
          <vesk-error-message [text]="submission.error()" />
        </form>
      } @else {
        <vesk-load-error [query]="saved" />
      }
    </app-page>
  `,
})
export class UpsellSettingsPage {
  private readonly params = inject(PageParams);
  private readonly upsellSettings = inject(UpsellSettings);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);

  protected readonly settings = UPSELL_SETTINGS;
  protected readonly saved = query(() => this.upsellSettings.saved);
  protected readonly form = new FormGroup({
    earlyCheckInInstructions: instructions(),
    lateCheckOutInstructions: instructions(),
    midStayCleanInstructions: instructions(),
  });
  protected readonly submission = new Submission(
    this.form,
    () => this.saved.data() && { ...defaultInstructions(), ...this.saved.data() },
  );

  constructor() {
    keepEntered(this.form, () => this.submission.changes());
  }

  private readonly save = this.submission.action(async () => {
    await this.submission.renew(this.saved);
    const [texts, stored] = [this.form.getRawValue(), this.saved.data()];
    await Promise.all(
      // The first save also stores the default texts that were not changed.
      UPSELL_SETTINGS.filter(({ field }) => texts[field] !== stored?.[field]).map(({ field, key }) =>
        this.upsellSettings.saveUpsellSetting(key, texts[field]),
      ),
    );
    this.util.showSuccess('Upsell settings saved successfully', TOAST_MS);
    await this.panel.leavePage(this.params, { backPage: 'upsells' });
  });

  protected readonly saveSettings = () => {
    if (this.form.invalid) this.util.showError('Please fill in all required fields', TOAST_MS);
    return this.save();
  };
}
