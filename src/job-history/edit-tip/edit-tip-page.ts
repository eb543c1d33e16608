import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { centsOf } from '~/core/util/cents-of';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ShortNamePipe } from '~/ui-kit/layout/pipes/short-name-pipe';
import { TipsProvider } from '../shared/tips-provider';

/** Changes a tip that is still pending. Parameters: `cleaningId`, `homekeeperJobId`, `proName`. */
@Component({
  selector: 'app-edit-tip-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    PageComponent,
    ShortNamePipe,
    TextComponent,
    TranslatePipe,
  ],
  template: `
    <app-page
      noLogo
      titleInPanel="Edit Tip"
      [title]="proName ? ('Edit {name} Tip' | translate: { name: proName | shortName }) : 'Edit Tip'"
      padding="none"
    >
      <form class="fields" [veskForm]="submission">
        <vesk-text
          class="text-center"
          body="Enter the new tip amount here. You can edit tips for 48 hours."
        />
        <vesk-card>
          <vesk-input
            label="New Amount"
            mask="currencyMask"
            icon="assets/svg/cash.svg"
            errorMessage="Please enter a valid amount."
            [form]="form.controls.tipValue"
          />
        </vesk-card>
        <vesk-error-message [text]="submission.error()" />
        <div class="form-buttons">
          <vesk-button class="secondary" type="button" text="Go Back" [action]="goBack" />
          <vesk-button class="primary" text="Edit Tip" [action]="submit" />
        </div>
      </form>
    </app-page>
  `,
})
export class EditTipPage {
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly tips = inject(TipsProvider);

  private readonly cleaningId = Number(this.params.get('cleaningId'));
  private readonly homekeeperJobId = Number(this.params.get('homekeeperJobId'));
  protected readonly proName = this.params.get<string>('proName');

  protected readonly form = new FormGroup({ tipValue: new FormControl('', Validators.required) });
  protected readonly submission = new Submission(this.form);

  protected readonly submit = this.submission.action(async () => {
    await this.tips.addTip(this.cleaningId, this.homekeeperJobId, centsOf(this.form.value.tipValue) ?? 0);
    await this.panel.replacePage(this.params, 'success', {
      header: this.proName ? translate('Tip for {name} Updated', { name: this.proName }) : 'Tip Updated',
      body: '',
      buttonText: 'Ok',
      returnTo: `past-job/${this.cleaningId}`,
    });
  });

  /** Like the browser's Back, which asks first if something would be lost. */
  protected readonly goBack = () => history.back();
}
