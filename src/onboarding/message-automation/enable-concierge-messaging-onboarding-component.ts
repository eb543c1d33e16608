import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { keepEntered } from '~/core/forms/keep-entered';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { AccountMetadata } from '~/core/session/account-metadata';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { CommunicationService } from '~/messages/shared/communication-service';
import { missingNumbers, smartNumberPrice } from '~/messages/shared/proxy-number';
import { SmartNumberOfferComponent } from '~/messages/shared/smart-number/smart-number-offer-component';
import { SmartNumberPricingComponent } from '~/messages/shared/smart-number/smart-number-pricing-component';
import type { SelectItem } from '~/models/select-item';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { stepAddress } from '../shared/onboarding-flow';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';

/** Asks how much the concierge may do for the account in messages and calls, and offers the numbers for these. */
@Component({
  selector: 'app-enable-concierge-messaging-onboarding',
  imports: [
    ButtonComponent,
    CardComponent,
    FormDirective,
    LoadErrorComponent,
    RadioButtonComponent,
    SmartNumberOfferComponent,
    SmartNumberPricingComponent,
    StepFrameComponent,
    TextComponent,
    ToggleComponent,
    TranslatePipe,
  ],
  template: `
    <app-step-frame step="messageAutomation" title="Message Automation">
      @if (reads.pending() || reads.error()) {
        <vesk-load-error [query]="reads" />
      } @else {
        <form class="fields" veskForm>
          <vesk-card>
            <div class="stack">
              <vesk-text header="Concierge Level" />
              <vesk-radio-button [items]="levels" [form]="level" />
            </div>
          </vesk-card>
          <vesk-card>
            <div class="stack">
              <div class="line">
                <vesk-text class="texts" header="Smart Number" />
                @if (offer.isOpen()) {
                  <vesk-toggle
                    label="Smart Number"
                    [toggled]="hasNumbers() || wantsNumbers()"
                    [disabled]="hasNumbers()"
                    (toggleChanged)="wantsNumbers.set($event)"
                  />
                }
              </div>
              <span class="body-inline">
                <strong>{{
                  'Allow pros, guests, or tenants a dedicated line as "Your Ops Number"' | translate
                }}</strong>
              </span>
              <span class="secondary-body-inline">{{
                'Great for more consistency and easier to share instructions, you can just say "here is my number". {price}/yr add on.'
                  | translate: { price: price() }
              }}</span>
              <app-smart-number-offer #offer buttonClass="secondary full-width" [backPage]="page">
                @if (wantsNumbers() && !hasNumbers()) {
                  <app-smart-number-pricing [types]="missing()" />
                }
              </app-smart-number-offer>
            </div>
          </vesk-card>
          <vesk-button class="primary full-width" text="Save Settings" [action]="submit" />
        </form>
      }
    </app-step-frame>
  `,
  styles: `
    @use 'icon-lines';
  `,
})
export class EnableConciergeMessagingOnboardingComponent {
  private readonly host = stepHost();
  private readonly metadata = inject(AccountMetadata);
  private readonly communication = inject(CommunicationService);

  private readonly stored = query(() => this.metadata.value('external.conciergeLevel'));
  private readonly numbers = query(() => this.communication.proxyNumbers);
  protected readonly reads = together(this.stored, this.numbers);

  protected readonly levels: SelectItem<string>[] = [
    {
      value: 'low',
      viewValue: 'Low - Support pros with inbound app questions but do not otherwise contact them.',
    },
    {
      value: 'medium',
      viewValue:
        'Medium - Support + Contact pros as needed on my behalf for job requests only, following their preferences.',
    },
    {
      value: 'high',
      viewValue: 'High - Respond to inbound messages, make calls on my behalf, and only escalate as needed.',
    },
  ];
  protected readonly level = new FormControl('low', { nonNullable: true });
  protected readonly submission = new Submission(new FormGroup({ level: this.level }), () => ({
    level: this.stored.data() ?? null,
  }));

  protected readonly page = stepAddress('messageAutomation');
  protected readonly missing = computed(() => missingNumbers(this.numbers.data() ?? []));
  protected readonly hasNumbers = computed(() => !this.missing().length);
  /** The price of the missing numbers, or of both if none is missing. */
  protected readonly price = computed(() => smartNumberPrice(this.missing().length || 2));
  protected readonly wantsNumbers = signal(false);

  protected readonly submit = pressAction(
    async () => {
      await this.metadata.addMetadata('conciergeLevel', this.level.value);
      if (this.wantsNumbers()) await this.communication.obtainProxyNumbers(this.missing());
      await this.host.finish('messageAutomation', 'Settings saved succesfully');
    },
    5000,
    'Error saving concierge level',
  );

  constructor() {
    // Keeps the input, since the page ends when the page for a card covers it.
    keepEntered(this.submission.form, () => this.submission.changes());
  }
}
