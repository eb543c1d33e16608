import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { BookService } from '~/booking/shared/book-service';
import { Submission } from '~/core/forms/submission';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';

/** Asks who books the jobs, and opens the page for the answer. */
@Component({
  selector: 'app-schedule-onboarding',
  imports: [ButtonComponent, CardComponent, RadioButtonComponent, StepFrameComponent, TextComponent],
  template: `
    <app-step-frame title="Schedule">
      <vesk-card>
        <vesk-text header="How do you want to book jobs?" />
        <vesk-radio-button
          errorMessage="Please select an option."
          [items]="scheduleOptions"
          [submitted]="submission.submitted()"
          [form]="form.controls.option"
        />
      </vesk-card>
      <vesk-button class="primary full-width" text="Next" [action]="submit" />
    </app-step-frame>
  `,
})
export class ScheduleOnboardingComponent {
  private readonly host = stepHost();
  private readonly client = inject(ClientService);
  private readonly booking = inject(BookService);

  protected readonly scheduleOptions = [
    { viewValue: 'Manually', value: 'manually' },
    { viewValue: 'Automatically', value: 'automatically' },
  ];
  protected readonly form = new FormGroup({ option: new FormControl('', Validators.required) });
  protected readonly submission = new Submission(this.form);

  protected readonly submit = async () => {
    if (!this.submission.check()) return;
    if (this.form.value.option === 'automatically') return this.host.open('enableAutomaticBooking');
    const [address] = await this.client.getMoreDetailAddresses();
    if (address) await this.booking.goToBookJob({ address, bookingType: 'add_job' });
    else await this.host.open('property');
  };
}
