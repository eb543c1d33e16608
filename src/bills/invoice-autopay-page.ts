import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { centsOf } from '~/core/util/cents-of';
import type { TeamSetting } from '~/pros/shared/pro-records';
import { ProsService } from '~/pros/shared/pros-service';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { aboveZero } from './paying/above-zero';
import { pagePro } from './paying/page-pro';

/** Sets whether a pro's bills are paid automatically, and up to which amount. Parameter: `proId`. */
@Component({
  selector: 'app-invoice-autopay-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    ForAdminsComponent,
    FormDirective,
    ImageComponent,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    ToggleComponent,
    TranslatePipe,
  ],
  template: `
    <app-page title="Bill Autopay" canGoBack padding="none">
      @let pro = payee.pro();
      @if (pro && settings.data()) {
        <form class="cards" [veskForm]="submission" admins>
          <p class="intro body-inline">
            {{
              'When {name} finishes your jobs they can send you a bill using their VESK app.'
                | translate: { name: pro.name }
            }}
          </p>
          <vesk-card>
            <div class="fields">
              <div class="switch">
                <vesk-image
                  class="no-margin"
                  width="20"
                  [src]="isOn() ? 'assets/img/checkmark.svg' : 'assets/img/block.svg'"
                />
                <h2 class="header-inline">{{ 'Autopay' | translate }}</h2>
                <vesk-toggle label="Autopay" [toggled]="isOn()" (toggleChanged)="switchTo($event)" />
              </div>
              @if (isOn()) {
                <vesk-input
                  label="Maximum amount to pay"
                  mask="currencyMask"
                  icon="assets/svg/card.svg"
                  errorMessage="Please enter a maximum amount to pay."
                  [form]="limit"
                />
              }
            </div>
          </vesk-card>
          <app-for-admins>
            <vesk-button class="primary" text="Save Settings" [action]="save" />
          </app-for-admins>
          <vesk-error-message [text]="submission.error()" />
        </form>
      } @else {
        <vesk-load-error [query]="reads" />
      }
    </app-page>
  `,
  styleUrl: './paying/_paying.scss',
  styles: `
    .switch {
      display: flex;
      align-items: center;
      gap: 8px;
    }
    .switch h2 {
      flex: 1;
    }
  `,
})
export class InvoiceAutopayPage {
  private readonly pros = inject(ProsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);

  protected readonly payee = pagePro();
  private readonly teamId = computed(() => this.payee.pro()?.main_team_id ?? 0);
  protected readonly settings = query(() => (this.teamId() ? this.pros.teamSettings(this.teamId()) : null));
  protected readonly reads = together(this.payee.pros, this.settings);

  private readonly switched = signal<boolean | null>(null);
  protected readonly isOn = computed(() => this.switched() ?? this.stored('payment.autopay') === 'true');
  protected readonly limit = new FormControl<string | number>('', (field) =>
    this.isOn() ? aboveZero(field) : null,
  );
  protected readonly submission = new Submission(new FormGroup({ limit: this.limit }), () => ({
    limit: Number(this.stored('payment.autopay_limit')) / 100 || '',
  }));

  protected readonly save = this.submission.action(async (changes) => {
    const [team_id, isOn, cents] = [this.teamId(), this.switched(), centsOf(changes.limit)];
    const state = isOn === null ? [] : [{ team_id, key: 'payment.autopay', value: isOn } as const];
    const limit = cents ? [{ team_id, key: 'payment.autopay_limit', value: cents } as const] : [];
    // In this order, no bill is paid beyond the limit, even if the second write fails.
    for (const setting of isOn ? [...limit, ...state] : [...state, ...limit]) {
      await this.pros.updateAutopaySettings(setting);
    }
    await this.panel.returnTo(this.params, `my-pro/${this.payee.id}`);
  });

  protected switchTo(isOn: boolean): void {
    this.switched.set(isOn);
    this.limit.updateValueAndValidity();
  }

  private stored(wanted: TeamSetting['key']): string {
    return String(this.settings.data()?.find(({ key }) => key === wanted)?.value ?? '');
  }
}
