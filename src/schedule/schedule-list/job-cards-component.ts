import { Component, computed, inject, input } from '@angular/core';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { Address } from '~/models/address';
import type { JobCard } from '~/models/job-card';
import { Clock } from '../calendar/clock';
import { CardNoticeComponent } from '../cards/card-notice-component';
import { OutsideLinkComponent } from '../shared/outside-link-component';
import { BookedJobCardComponent } from './booked-job-card-component';
import { fourWeekAlertCard, jobRequestStatus, MULTIPLE_JOBS_ALERT } from './card-facts';
import { FeedbackCardComponent } from './feedback-card-component';
import { JobRequestCardComponent } from './job-request-card-component';
import { ReservationCardComponent } from './reservation-card-component';

/** A property's jobs, stays and alerts, each on the card for its kind. Requests to a single pro stand elsewhere. */
@Component({
  selector: 'app-job-cards',
  imports: [
    BookedJobCardComponent,
    CardNoticeComponent,
    FeedbackCardComponent,
    JobRequestCardComponent,
    OutsideLinkComponent,
    ReservationCardComponent,
    TranslatePipe,
  ],
  template: `
    @for (card of cards(); track card.id) {
      @switch (card.template) {
        @case ('address_alerts') {
          @if (card.id === multipleJobsAlert) {
            <app-card-notice tone="yellow-background" icon="assets/img/alert.svg">
              {{
                'You have multiple jobs scheduled for {dates}. If you do not want multiple jobs on that day please cancel one.'
                  | translate: { dates: datesOf(card) }
              }}
            </app-card-notice>
          }
        }
        @case ('job_request') {
          @if (jobRequestStatus(card) === 'pending' || jobRequestStatus(card) === 'failed') {
            <app-job-request-card [card]="card" />
          }
        }
        @case ('guest_reservations') {
          @if (card === fourWeekAlert()) {
            <app-card-notice>
              {{
                'VESK will automatically send a job request to your list of Pros once a reservation is within {days} days of the check in date.'
                  | translate: { days: numberOfDaysToBookWithin() }
              }}
              <app-outside-link text="Learn More" site="help_center" path="integrations" />
            </app-card-notice>
          }
          <app-reservation-card [card]="card" />
        }
        @case ('feedback') {
          <app-feedback-card [card]="card" />
        }
        @case ('cleaning') {
          <app-booked-job-card [card]="card" />
        }
      }
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class JobCardsComponent {
  private readonly clock = inject(Clock);

  readonly cards = input.required<readonly JobCard[]>();
  readonly property = input.required<Address>();

  private readonly setting = computed(() => this.property().address_automatic_booking_setting);
  protected readonly fourWeekAlert = computed(() =>
    this.setting()?.automatic_booking_enabled
      ? fourWeekAlertCard(this.cards(), this.clock.now()(this.property().timezone).day)
      : undefined,
  );
  protected readonly numberOfDaysToBookWithin = computed(
    () => this.setting()?.book_when_days_left_to_check_in_date_is_within ?? '',
  );
  protected readonly multipleJobsAlert = MULTIPLE_JOBS_ALERT;
  protected readonly jobRequestStatus = jobRequestStatus;

  protected datesOf({ template_data }: JobCard): string {
    return (template_data.alert_data?.dates ?? []).map((date) => formatDateTime(date, 'MMM d')).join(', ');
  }
}
