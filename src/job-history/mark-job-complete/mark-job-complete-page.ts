import { Component, computed, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { centsOf } from '~/core/util/cents-of';
import { UtilService } from '~/core/util/util-service';
import { ScheduleWrites } from '~/schedule/shared/schedule-writes';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import type { MarkJobCompleteParams } from './mark-job-complete-params';

/** In minutes, from half an hour to ten hours. */
const DURATIONS = Array.from({ length: 20 }, (_, index) => (index + 1) * 30);

/** Asks the customer what a private pro's job has cost and how long it took. Parameters: `MarkJobCompleteParams`. */
@Component({
  selector: 'app-mark-job-complete-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    PageComponent,
    SelectComponent,
  ],
  template: `
    <app-page title="Mark Job Complete" canGoBack padding="none">
      <form class="fields" [veskForm]="submission">
        <vesk-card>
          <div class="fields">
            <vesk-input
              label="Job price"
              mask="currencyMask"
              icon="assets/svg/cash.svg"
              errorMessage="Please select a rate."
              [form]="form.controls.price"
            />
            <vesk-select
              label="Job duration"
              icon="assets/svg/time.svg"
              errorMessage="Please select a duration."
              [items]="serviceDurationItems()"
              [form]="form.controls.duration"
            />
          </div>
        </vesk-card>
        <vesk-error-message [text]="submission.error()" />
        <vesk-button class="primary" text="Mark as Complete" [action]="markComplete" />
      </form>
    </app-page>
  `,
})
export class MarkJobCompletePage {
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly util = inject(UtilService);
  private readonly writes = inject(ScheduleWrites);

  private readonly job = this.params.all() as Partial<MarkJobCompleteParams>;

  protected readonly serviceDurationItems = computed(() =>
    DURATIONS.map((value) => ({
      value,
      viewValue: translate(value === 60 ? '{hours} hour' : '{hours} hours', { hours: value / 60 }),
    })),
  );
  protected readonly form = new FormGroup({
    price: new FormControl<string | number | null>(Number(this.job.price) || null, Validators.required),
    duration: new FormControl(
      DURATIONS.find((minutes) => minutes === this.job.duration),
      Validators.required,
    ),
  });
  protected readonly submission = new Submission(this.form);

  protected readonly markComplete = this.submission.action(async () => {
    const { price, duration } = this.form.getRawValue();
    await this.writes.markJobComplete(
      { job_amount: centsOf(price) ?? 0, job_duration: Number(duration) },
      Number(this.job.bookingId),
    );
    this.util.showSuccess('Job marked complete');
    // A job's page below then replaces itself by the past job, so "back" skips it.
    await this.panel.leavePage(this.params);
  });

  constructor() {
    if (!this.job.bookingId || !this.job.jobId) void inject(CustomNavController).navigateRoot('past-jobs');
  }
}
