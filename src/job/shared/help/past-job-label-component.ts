import { Component, input } from '@angular/core';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { JobHistoryEntry } from '~/models/job-history-entry';

/** Names a past job in a list of choices. */
@Component({
  selector: 'app-past-job-label',
  imports: [ParseDateTimePipe, ServiceTitlePipe, TranslatePipe],
  template: `
    @let service = job().service | serviceTitle;
    @let date = job().start_datetime_local | parseDateTime: 'ddd MMM d';
    @let time = job().start_datetime_local | parseDateTime: 'h:mma';
    <span class="body-inline">{{ '{service} on {date} {time}' | translate: { service, date, time } }}</span>
    <span class="helper-inline">{{ job().display_address }}</span>
  `,
  styles: `
    :host {
      display: grid;
      gap: 2px;
      overflow-wrap: anywhere;
    }
  `,
})
export class PastJobLabelComponent {
  readonly job = input.required<JobHistoryEntry>();
}
