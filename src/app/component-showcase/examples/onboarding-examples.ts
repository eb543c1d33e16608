import { Component, inject, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { ModalService } from '~/core/modal/modal-service';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageHeader } from '~/core/navigation/page-header';
import { FLOWS, type ModalFlow } from '~/onboarding/modal/modal-flows';
import { OnboardingModalService } from '~/onboarding/modal/onboarding-modal-service';
import { PopularListModalOnboardingComponent } from '~/onboarding/popular-list/popular-list-modal-onboarding-component';
import { ScheduleOnboardingComponent } from '~/onboarding/schedule/schedule-onboarding-component';
import { UploadProsOnboardingComponent } from '~/onboarding/upload-pros/upload-pros-onboarding-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './onboarding-examples.html' with { loader: 'text' };

@Component({
  imports: [
    ButtonComponent,
    ExampleComponent,
    ExampleGroupComponent,
    PopularListModalOnboardingComponent,
    ScheduleOnboardingComponent,
    SelectComponent,
    UploadProsOnboardingComponent,
  ],
  templateUrl: './onboarding-examples.html',
  styles: `
    .page {
      display: flex;
      flex-direction: column;
      height: 260px;
    }
  `,
  providers: [
    { provide: EXAMPLE_SOURCE, useValue: source },
    // The steps look as in the panel, whose header shows their titles.
    { provide: IN_PANEL, useValue: signal(true) },
    { provide: PageHeader, useFactory: () => new PageHeader() },
  ],
})
export class OnboardingExamples {
  private readonly onboarding = inject(OnboardingModalService);
  private readonly authModal = inject(AuthModalService);
  private readonly modals = inject(ModalService);

  protected readonly flows = Object.keys(FLOWS).map((flow) => ({ value: flow, viewValue: flow }));
  protected readonly flow = new FormControl<ModalFlow>('toDos', { nonNullable: true });

  protected readonly openFlow = async () => {
    // Getting started needs an account, unlike the showcase.
    if (await this.authModal.requireAccount()) void this.onboarding.open(this.flow.value);
  };
  protected readonly offerFlow = () => void this.onboarding.showOnboardingIfFlowNotComplete(this.flow.value);

  protected readonly openAdvancedSetup = () =>
    void this.modals.open(
      import('~/onboarding/dialogs/advanced-setup-component').then((m) => m.AdvancedSetupComponent),
      { label: 'Schedule a Free Advanced Setup Call' },
    );
}
