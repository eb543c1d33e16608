import { Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { keepEntered } from '~/core/forms/keep-entered';
import { QueryClient } from '~/core/data/query-client';
import { Submission } from '~/core/forms/submission';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import type { AddIntegrationParams } from '~/integrations/shared/add-integration/add-integration-params';
import { mergeByName } from '~/integrations/shared/catalogue';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import type { IntegrationSrcType } from '~/integrations/shared/reservation-source';
import type { SelectItem } from '~/models/select-item';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { OnboardingProvider } from '../shared/onboarding-provider';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';

const choice = () => new FormControl('', { nonNullable: true, validators: Validators.required });

/** Asks where the reservations come from, and opens the page for this source. */
@Component({
  selector: 'app-select-integration-onboarding',
  imports: [ButtonComponent, CardComponent, RadioButtonComponent, StepFrameComponent],
  template: `
    <app-step-frame step="selectIntegration" title="Integrate">
      <!-- No form: the answers only show the way, so people may leave without a question. -->
      <div class="fields">
        <vesk-card>
          <div class="fields">
            <vesk-radio-button
              label="Do you use a property management system (PMS) to manage your properties?"
              errorMessage="Please select an option."
              [items]="typeItems"
              [submitted]="submission.submitted()"
              [form]="form.controls.type"
            />
            @if (type() === 'no') {
              <vesk-radio-button
                label="What is your primary way of renting properties?"
                errorMessage="Please select the primary way you rent properties."
                [items]="primaryTypeItems"
                [submitted]="submission.submitted()"
                [form]="form.controls.primaryType"
              />
            }
          </div>
        </vesk-card>
        <div class="buttons">
          <vesk-button
            class="secondary"
            type="button"
            text="Skip and view all integrations"
            [action]="skipAndViewAllIntegrations"
          />
          <vesk-button class="primary" text="Next" [action]="goToAddIntegrationPage" />
        </div>
      </div>
    </app-step-frame>
  `,
  styles: `
    .buttons {
      display: flex;
      flex-wrap: wrap;
      justify-content: flex-end;
      gap: 12px;
    }
  `,
})
export class SelectIntegrationOnboardingComponent {
  private readonly host = stepHost();
  private readonly navCtrl = inject(CustomNavController);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly queries = inject(QueryClient);
  private readonly reservations = inject(GuestReservationsService);
  private readonly util = inject(UtilService);

  protected readonly typeItems: SelectItem<string>[] = [
    { viewValue: 'Yes', value: 'yes' },
    { viewValue: 'No', value: 'no' },
  ];
  /** The values are names in the catalogue. */
  protected readonly primaryTypeItems: SelectItem<string>[] = [
    { viewValue: 'AirBnB', value: 'Airbnb', isName: true },
    { viewValue: 'VRBO', value: 'Vrbo', isName: true },
  ];

  protected readonly form = new FormGroup({ type: choice(), primaryType: choice() });
  protected readonly submission = new Submission(this.form);
  protected readonly type = toSignal(this.form.controls.type.valueChanges);

  protected readonly goToAddIntegrationPage = async () => {
    if (!this.submission.check()) return;
    const { type, primaryType } = this.form.getRawValue();
    if (type === 'yes') return this.host.open('directIntegration');
    const reservationSrcType = await this.getIntegration(primaryType);
    if (reservationSrcType)
      return this.host.open('addDirectIntegration', { reservationSrcType } satisfies AddIntegrationParams);
    this.util.showError(translate('{name} is not among the integrations.', { name: primaryType }));
    await this.navCtrl.navigateForward('integrations/all', { cameFromGoals: true });
  };

  protected readonly skipAndViewAllIntegrations = async () => {
    await this.onboarding.completeSteps('selectIntegration');
    await this.navCtrl.navigateForward('integrations/all', { cameFromGoals: true });
  };

  constructor() {
    const { type, primaryType } = this.form.controls;
    primaryType.disable();
    type.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe((value) => (value === 'no' ? primaryType.enable() : primaryType.disable()));
    keepEntered(this.form);
  }

  private async getIntegration(wanted: string): Promise<IntegrationSrcType | undefined> {
    const types = await this.queries.fetch(this.reservations.sourceTypes());
    return mergeByName(types).find(({ name }) => name === wanted);
  }
}
