import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import type { JobDetail } from '~/models/job-detail';
import { bookedLines } from '~/schedule/shared/back-end-texts';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { displayAddressOf, serviceNameOf } from '../shared/past-job-facts';

/** Says what was done, when and where, and when it was booked. The page adds who did it. */
@Component({
  selector: 'app-job-summary',
  imports: [CardComponent, ImageComponent, ParseDateTimePipe, ServiceTitlePipe],
  template: `
    <vesk-card>
      <div class="lines">
        <div class="line">
          <vesk-image width="40" [src]="job().booking.bookable_service.icon_url" />
          <div class="what">
            <h2 class="header-inline">{{ service() | serviceTitle }}</h2>
            <p class="muted">{{ displayAddress() }}</p>
          </div>
          <div class="end">
            <p>
              <b>{{ job().job.date | parseDateTime: 'EEE MMM d' }}</b>
            </p>
            <p class="muted">{{ job().job.start_time | parseDateTime: 'h:mma' }}</p>
          </div>
        </div>
        <div class="lines ruled"><ng-content /></div>
        @for (line of history(); track $index) {
          <p class="muted">{{ line }}</p>
        }
      </div>
    </vesk-card>
  `,
  styleUrl: './_section.scss',
  styles: '.what { min-width: 0; } .end { text-align: end; } b { font-weight: 600; }',
})
export class JobSummaryComponent {
  private readonly schedule = inject(ScheduleService);

  readonly job = input.required<JobDetail>();

  protected readonly service = computed(() => serviceNameOf(this.job()));
  protected readonly displayAddress = computed(() => displayAddressOf(this.job().address));
  private readonly events = query(() => this.schedule.jobEvents(this.job().booking.id));
  protected readonly history = computed(() => bookedLines(this.events.data()));
}
