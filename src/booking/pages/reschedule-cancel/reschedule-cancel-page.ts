import { Component, afterNextRender, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { errorMessage } from '~/core/http/api-error';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { BookingDetails } from '~/models/booking-details';
import { JobActions } from '~/schedule/shared/job-actions';
import { hasBegun } from '~/schedule/shared/job-path';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ConfirmPages } from '../../services/sending/confirm-pages';
import { BookingService } from '../../shared/booking-service';
import { BookService } from '../../shared/book-service';
import { rescheduleParams } from '../../shared/reschedule-params';

/** Moves or cancels one job, and leaves the rest of its plan alone. Parameter: `bookingId`. */
@Component({
  selector: 'app-reschedule-cancel-page',
  imports: [ButtonComponent, LoadErrorComponent, PageComponent, TranslatePipe],
  template: `
    <app-page title="Reschedule / Skip" canGoBack>
      @if (booking.data()) {
        <div class="column">
          <p class="question">{{ 'What would you like to do?' | translate }}</p>
          @if (!hasBegun()) {
            <vesk-button
              class="primary full-width"
              type="button"
              text="Reschedule Job"
              [action]="reschedule"
            />
          }
          <vesk-button class="secondary full-width" type="button" text="Skip Job" [action]="skip" />
        </div>
      } @else {
        <vesk-load-error [query]="booking" />
      }
    </app-page>
  `,
  styleUrl: '../small-page.scss',
})
export class RescheduleCancelPage {
  private readonly params = inject(PageParams);
  private readonly schedule = inject(ScheduleService);
  private readonly book = inject(BookService);
  private readonly jobActions = inject(JobActions);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly bookings = inject(BookingService);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);
  private readonly inPanel = inject(IN_PANEL);

  private readonly bookingId = this.params.get<number>('bookingId');
  protected readonly booking = query(() => (this.bookingId ? this.schedule.booking(this.bookingId) : null));
  protected readonly hasBegun = computed(() =>
    hasBegun(this.booking.data()?.booking.current_job.job_progress),
  );

  protected readonly reschedule = async () => {
    const details = this.booking.data();
    if (details) await this.book.goToBookJob(rescheduleParams(details));
  };

  // Returns no promise: while a button's action runs, the person can't answer the question.
  protected readonly skip = () => {
    const details = this.booking.data();
    if (details) this.askToSkip(details).catch((error: unknown) => this.util.showError(errorMessage(error)));
  };

  constructor() {
    const pages = inject(ConfirmPages);
    if (!this.bookingId) afterNextRender(() => void pages.showIssueAccessingPage(this.params));
  }

  private async askToSkip({ booking }: BookingDetails): Promise<void> {
    const job = { addressId: booking.address_id, jobId: booking.current_job.id, bookingId: booking.id };
    const isSkipped = await this.jobActions.skipJob(job, (message) => this.util.showError(message, 10_000));
    if (isSkipped) return this.wayToSchedule.leaveJob(this.inPanel());
    const successorId = this.booking.data()?.booking.successor_id;
    if (!successorId) return;
    const { path, values } = await this.bookings.getBookingPath(successorId);
    await this.panel.replacePage(this.params, path, values);
  }
}
