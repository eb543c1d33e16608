import { Component, DestroyRef, effect, inject, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { NewProFieldsComponent } from '~/pros/shared/new-pro/new-pro-fields-component';
import { ProsService } from '~/pros/shared/pros-service';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { PageComponent } from '~/shell/page/page-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { JobSummaryComponent } from '../job-page/job-summary-component';
import { pageBooking } from '../page-booking';
import { ProAssignment } from './pro-assignment';

/** Gives a job to an own pro of the account, or to a new one. Parameter: `bookingId` or `jobId`. */
@Component({
  selector: 'app-assign-pro-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    DividerComponent,
    ErrorMessageComponent,
    FormDirective,
    JobSummaryComponent,
    LoadErrorComponent,
    NewProFieldsComponent,
    PageComponent,
    RadioButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './assign-pro-page.html',
  styles: 'vesk-card { --card-padding: 16px; }',
})
export class AssignProPage {
  private readonly inPanel = inject(IN_PANEL);
  private readonly lifetime = inject(DestroyRef);
  private readonly prosService = inject(ProsService);
  private readonly wayToSchedule = inject(WayToSchedule);

  protected readonly booking = pageBooking();
  protected readonly pros = query(() => this.prosService.assignable);

  protected readonly assignment = new ProAssignment(
    () => this.pros.data() ?? [],
    () => this.booking.data(),
  );
  protected readonly submission = new Submission(this.assignment.form);

  protected readonly confirm = async () => {
    const details = this.booking.data();
    if (!details || !this.submission.check()) return;
    try {
      await this.assignment.send(details);
    } catch (error) {
      this.submission.error.set(errorMessage(error));
      throw error;
    }
    if (this.lifetime.destroyed) return;
    await this.wayToSchedule.leaveJob(this.inPanel());
  };

  constructor() {
    effect(() => {
      if (!this.pros.data() || this.assignment.proItems().length) return;
      const { existingOrNew } = this.assignment.form.controls;
      if (existingOrNew.pristine) untracked(() => existingOrNew.setValue('newPro'));
    });
  }
}
