import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { ParseDateTimePipe, formatDateTime } from '~/core/format/parse-date-time-pipe';
import { timeLabel } from '~/core/format/times';
import { FormDirective } from '~/core/forms/form-directive';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { JobDetail } from '~/models/job-detail';
import type { SubstituteTime } from '~/models/substitute-time';
import { isPastProgress } from '~/schedule/shared/job-path';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { buildBooking } from '../../services/booking-types';
import { ConfirmPages } from '../../services/sending/confirm-pages';
import type { BookJobParams } from '../../shared/book-job-params';
import { BookJobService } from '../../shared/book-job-service';
import { BookService } from '../../shared/book-service';
import type { BookingDraft, DraftService } from '../../shared/sending/booking-draft';
import { findService } from '../../shared/service-option';
import { SubRequestService } from './sub-request-service';

/** Finds another time for a plan's job that has lost its pro. Parameter: `jobId`. */
@Component({
  selector: 'app-request-substitute-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './request-substitute-page.html',
  styleUrl: '../day-boxes.scss',
})
export class RequestSubstitutePage {
  private readonly params = inject(PageParams);
  private readonly schedule = inject(ScheduleService);
  private readonly subRequest = inject(SubRequestService);
  private readonly bookJob = inject(BookJobService);
  private readonly bookService = inject(BookService);
  private readonly confirmPages = inject(ConfirmPages);
  private readonly navCtrl = inject(CustomNavController);
  private readonly inPanel = inject(IN_PANEL);

  private readonly jobId = Number(this.params.get('jobId'));
  protected readonly job = query(() => this.schedule.jobDetail(this.jobId));
  protected readonly days = query(() =>
    this.job.data()?.plan_state === 'active' ? this.subRequest.substituteTimes(this.jobId) : null,
  );
  /** The services with the platform's prices. A confirmed time costs this price, even if a private pro had the job. */
  protected readonly services = query(() => {
    const job = this.job.data();
    if (job?.plan_state !== 'active') return null;
    return this.bookJob.requiredTeamServices(
      job.address.id,
      job.booking.bookable_service.service_category.id,
    );
  });
  protected readonly load = together(this.job, this.days, this.services);

  protected readonly ticked = computed(() => this.params.get<string[]>('ticked') ?? []);
  protected readonly error = signal('');

  protected readonly goToConfirmRequest = async () => {
    const job = this.job.data();
    const times = (this.days.data() ?? [])
      .flatMap((day) => day.times)
      .filter((time) => this.isTicked(time))
      .map(({ cleaning: { date, start_time } }) => ({ date, start_time }));
    this.error.set(times.length ? '' : 'Please select one or more times for the request.');
    if (!job || !times.length) return;
    await this.confirm({ ...subjectOf(job), kind: 'substitute_request', jobId: this.jobId, body: { times } });
  };

  constructor() {
    const watch = effect(() => {
      const job = this.job.data();
      if (!job || job.plan_state === 'active') return;
      // Moves a job that still exists: with a new job, the work would be booked twice.
      const values: BookJobParams = isPastProgress(job.job.job_progress)
        ? { address: job.address, bookingType: 'add_one_time_job' }
        : rescheduleOf(job);
      untracked(() => void this.bookService.goToBookJob(values, { inPlaceOf: this.params }));
      watch.destroy();
    });
  }

  protected label({ cleaning, homekeepers }: SubstituteTime): string {
    const time = timeLabel(cleaning.start_time);
    return homekeepers.length ? translate('{time} (confirmed)', { time }) : time;
  }

  protected isTicked(time: SubstituteTime): boolean {
    return !isBookedAtOnce(time) && this.ticked().includes(keyOf(time));
  }

  protected selectTime(job: JobDetail, time: SubstituteTime, isTicked: boolean | null | undefined): void {
    if (isBookedAtOnce(time)) {
      if (isTicked) void this.bookConfirmedTime(job, time);
      return;
    }
    const others = this.ticked().filter((key) => key !== keyOf(time));
    this.params.set({ ticked: isTicked ? [...others, keyOf(time)] : others });
  }

  protected rescheduleCleaning(job: JobDetail): void {
    void this.bookService.goToBookJob(rescheduleOf(job));
  }

  private bookConfirmedTime(job: JobDetail, { cleaning, homekeepers }: SubstituteTime): Promise<void> {
    const subject = subjectOf(job);
    const body = buildBooking('reschedule_job', {
      addressId: subject.addressId,
      frequency: 'once',
      serviceTypeKey: subject.service.key,
      dates: [
        { date: cleaning.date, time: cleaning.start_time, homekeeper_ids: homekeepers.map(({ id }) => id) },
      ],
      ratingChosen: true,
      hkRating: 'specific_hk',
    });
    return this.confirm({
      ...subject,
      service: findService(this.services.data(), subject.service.key) ?? subject.service,
      kind: 'booking',
      bookingType: 'reschedule_job',
      body,
      moves: { bookingId: job.booking.id },
    });
  }

  /** Opens no panel over a full page, which would still offer its times after the booking. */
  private async confirm(draft: BookingDraft): Promise<void> {
    if (this.inPanel()) await this.confirmPages.openPlain({ draft });
    else await this.navCtrl.navigateForward('confirm-booking', { draft });
  }
}

function rescheduleOf({ address, job, booking, homekeepers }: JobDetail): BookJobParams {
  const { key, service_category } = booking.bookable_service;
  const [left, other] = homekeepers;
  return {
    address,
    bookingType: 'reschedule_job',
    jobId: job.id,
    bookingId: booking.id,
    categoryId: service_category.id,
    defaultBookingKey: key,
    date: formatDateTime(job.date, 'MM-dd-yyyy'),
    // Keeps the pro who still comes if one of two has dropped out.
    ...(left && !other && { hkId: left.id, filterByPro: true }),
    // The usual pro may be the one who has dropped out.
    shouldNotDefaultToLastPro: !left,
    originalJobData: { originalTime: job.start_time, lacksPro: !left },
  };
}

/** The service at the job's own price, which includes the extra 10 % if the customer pays afterwards. */
function subjectOf({ address, booking }: JobDetail) {
  const { key, name: title, price } = booking.bookable_service;
  const billingType = price ? 'flat_rate' : 'price_later';
  const service: DraftService = { key, title, price, payNowPrice: price, billingType };
  return { addressId: address.id, service };
}

function isBookedAtOnce({ action }: SubstituteTime): boolean {
  return action === 'create_opc' || action === 'reschedule_cleaning';
}

function keyOf({ cleaning }: SubstituteTime): string {
  return `${cleaning.date} ${cleaning.start_time}`;
}
