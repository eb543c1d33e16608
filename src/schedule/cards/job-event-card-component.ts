import { Component, inject, input } from '@angular/core';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { EventOpener } from '../calendar/event-opener';
import type { JobEvent, RequestEvent } from '../calendar/schedule-event';
import { CardLineComponent } from '../shared/cards/card-line-component';

/** A job or pro request of the calendar, as a card that opens its page. */
@Component({
  selector: 'app-job-event-card',
  imports: [
    CardButtonComponent,
    CardComponent,
    CardLineComponent,
    ParseDateTimePipe,
    ServiceTitlePipe,
    TranslatePipe,
  ],
  template: `
    @let work = event();
    <vesk-card class="card-button-only">
      <vesk-card-button (action)="opener.open(work)">
        <app-card-line
          [icon]="work.status?.icon || work.icon"
          [heading]="(work.kind === 'job' ? work.object.service_name : work.serviceCategory) | serviceTitle"
        >
          @if (work.kind === 'job') {
            <span>{{
              '{date} at {time}'
                | translate: { date: work.startDate | parseDateTime: 'ddd MMM d', time: work.time }
            }}</span>
          } @else {
            @for (day of work.parsedRequestTimes; track $index) {
              <span>{{ day.date }} · {{ day.times }}</span>
            }
          }
        </app-card-line>
      </vesk-card-button>
    </vesk-card>
  `,
})
export class JobEventCardComponent {
  protected readonly opener = inject(EventOpener);

  readonly event = input.required<JobEvent | RequestEvent>();
}
