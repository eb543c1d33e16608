import { Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { AccountMetadata } from '~/core/session/account-metadata';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import type { SelectItem } from '~/models/select-item';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';

/** Asks whether the account pays its pros through the platform, and whether bills are paid automatically. */
@Component({
  selector: 'app-bills-onboarding',
  imports: [
    ButtonComponent,
    FormDirective,
    LoadErrorComponent,
    RadioButtonComponent,
    StepFrameComponent,
    TextComponent,
  ],
  template: `
    <app-step-frame step="bills" title="Bill Settings" titleInPanel="Bills">
      @if (reads.pending() || reads.error()) {
        <vesk-load-error [query]="reads" />
      } @else {
        <form class="fields" veskForm>
          <vesk-radio-button
            label="Do you want to use VESK for payments?"
            [items]="answers"
            [form]="form.controls.useVeskForPayments"
          />
          @if (form.controls.useVeskForPayments.value) {
            <vesk-radio-button
              label="Do you want to autopay?"
              [items]="answers"
              [form]="form.controls.autopay"
            />
          }
          @let autopay = form.controls.useVeskForPayments.value && form.controls.autopay.value;
          @if (autopay !== null) {
            <vesk-text
              [body]="
                autopay
                  ? 'Turn on autopay for each pro under Pros.'
                  : 'Autopay stays on for each pro where you turned it on.'
              "
            />
            <vesk-text class="link" actionBody="Go to Pros" (action)="goToMyProsPage()" />
          }
          <vesk-button class="primary full-width" text="Save Bill Settings" [action]="save" />
        </form>
      }
    </app-step-frame>
  `,
})
export class BillsOnboardingComponent {
  private readonly host = stepHost();
  private readonly metadata = inject(AccountMetadata);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);

  private readonly payments = query(() => this.metadata.value('external.useVeskForPayments'));
  private readonly autopay = query(() => this.metadata.value('external.autopay'));
  protected readonly reads = together(this.payments, this.autopay);

  protected readonly answers: SelectItem<boolean>[] = [
    { viewValue: 'Yes', value: true },
    { viewValue: 'No', value: false },
  ];
  protected readonly form = new FormGroup({
    useVeskForPayments: new FormControl<boolean | null>(null),
    autopay: new FormControl<boolean | null>(null),
  });
  protected readonly submission = new Submission(this.form, () => ({
    useVeskForPayments: answerOf(this.payments.data()),
    autopay: answerOf(this.autopay.data()),
  }));

  protected async goToMyProsPage(): Promise<void> {
    this.panel.closeRightSidePanel();
    await this.navCtrl.navigateRoot('my-pros');
  }

  protected readonly save = async () => {
    const { useVeskForPayments, autopay } = this.form.getRawValue();
    if (useVeskForPayments === null || (useVeskForPayments && autopay === null)) {
      return this.util.showWarning('Please fill in all fields');
    }
    try {
      await this.metadata.addMetadata('useVeskForPayments', useVeskForPayments);
      await this.metadata.addMetadata('autopay', useVeskForPayments && autopay);
      await this.host.finish('bills', 'Bill settings saved succesfully');
    } catch (error) {
      this.util.showError(failureWith('Error saving bill settings: {message}', error));
    }
  };
}

const answerOf = (stored: string | null | undefined): boolean | null =>
  stored === 'true' ? true : stored === 'false' ? false : null;
