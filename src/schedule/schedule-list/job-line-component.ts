import { Component, input } from '@angular/core';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { JobCard } from '~/models/job-card';
import { CardLineComponent } from '../shared/cards/card-line-component';

/** A job's service and when it starts. */
@Component({
  selector: 'app-job-line',
  imports: [CardLineComponent, ParseDateTimePipe, ServiceTitlePipe, TranslatePipe],
  template: `
    @let job = card().template_data.job;
    <app-card-line
      [icon]="job?.service_type_details?.service_category?.icon_url"
      [heading]="job?.service_type_details?.name || fallbackName() | serviceTitle"
    >
      <span>{{
        '{date} at {time}'
          | translate
            : {
                date: job?.start_datetime_local | parseDateTime: 'ddd MMM d',
                time: job?.start_datetime_local | parseDateTime: 'h:mma',
              }
      }}</span>
    </app-card-line>
  `,
})
export class JobLineComponent {
  readonly card = input.required<JobCard>();
  /** Shown if the job's service has no name. */
  readonly fallbackName = input<string>();
}
