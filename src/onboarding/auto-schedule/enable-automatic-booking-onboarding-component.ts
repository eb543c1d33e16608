import { Component } from '@angular/core';
import { AutomaticBookingFormComponent } from '~/automations/shared/automatic-booking-form-component';
import { StepFrameComponent } from '../shared/steps/step-frame-component';

/** Switches auto-schedule on for all properties. The form marks the step as done. */
@Component({
  selector: 'app-enable-automatic-booking-onboarding',
  imports: [AutomaticBookingFormComponent, StepFrameComponent],
  template: `
    <app-step-frame step="enableAutomaticBooking" title="Auto-Schedule">
      <vesk-automatic-booking-form cameFromOnboarding />
    </app-step-frame>
  `,
})
export class EnableAutomaticBookingOnboardingComponent {}
