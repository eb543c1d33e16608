import { Component, computed, input } from '@angular/core';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { translate } from '~/core/translation/translation-service';
import type { BookingDetails } from '~/models/booking-details';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** A job's service with its picture, and its time. The component's content follows the time. */
@Component({
  selector: 'app-job-summary',
  imports: [ImageComponent, ServiceTitlePipe],
  template: `
    @let service = booking().service_type_details;
    <div class="line">
      <vesk-image width="40" [src]="service.service_category?.icon_url" />
      <div class="grow">
        <h2 class="header-inline">{{ service.name | serviceTitle }}</h2>
        <p>{{ when() }}</p>
      </div>
      <ng-content />
    </div>
  `,
  styleUrl: '../job-sections.scss',
})
export class JobSummaryComponent {
  readonly booking = input.required<BookingDetails>();
  /** Whether to show the whole window of a job request, not just its earliest start. */
  readonly showsWindow = input(false);

  protected readonly when = computed(() => {
    const { booking } = this.booking();
    if (!this.showsWindow())
      return translate('{date} at {time}', partsOf(booking.current_job.start_datetime_local));
    const from = partsOf(`${booking.start_date_no_earlier_than}T${booking.start_time_no_earlier_than}`);
    const until = partsOf(`${booking.end_date_no_later_than}T${booking.end_time_no_later_than}`);
    return translate('Start between {from} and {until}', {
      from: `${from.date} ${from.time}`,
      until: `${until.date} ${until.time}`,
    });
  });
}

const partsOf = (moment: string) => ({
  date: formatDateTime(moment, 'ddd MMM d'),
  time: formatDateTime(moment, 'h:mma'),
});
