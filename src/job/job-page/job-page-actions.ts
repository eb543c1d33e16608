import { Injectable, inject, signal } from '@angular/core';
import { BookService } from '~/booking/shared/book-service';
import { rescheduleParams } from '~/booking/shared/reschedule-params';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { errorMessage } from '~/core/http/api-error';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { BookingDetails } from '~/models/booking-details';
import { numberOf } from '~/pros/shared/pro-phone';
import { ProsService } from '~/pros/shared/pros-service';
import { dial } from '~/schedule/shared/dial';
import { JobActions } from '~/schedule/shared/job-actions';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { idsOf, pathOf } from '../page-booking';
import type { NotificationDetailsParams } from '../pro-search/notification-details-params';
import { mayReportNoShow, showNoShowWait } from '../no-show-rule';
import type { JobProEntry } from './job-facts';

/** How long to show a failure that the person needs to read, in ms. */
export const LONG_ERROR = 10_000;

/** The actions of the job page's sections. The page provides this. */
@Injectable()
export class JobPageActions {
  private readonly book = inject(BookService);
  private readonly jobActions = inject(JobActions);
  private readonly pros = inject(ProsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly inPanel = inject(IN_PANEL);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly util = inject(UtilService);
  private readonly windowService = inject(WindowService);

  private readonly asking = signal(false);
  private readonly showFailure = (message: string) => this.util.showError(message, LONG_ERROR);

  /** True from a question until its answer has been carried out. */
  readonly isAsking = this.asking.asReadonly();

  skipJob(details: BookingDetails): void {
    this.ask(async () => {
      const isSkipped = await this.jobActions.skipJob(idsOf(details), this.showFailure);
      if (isSkipped) await this.wayToSchedule.leaveJob(this.inPanel());
    });
  }

  keepOnlyOnePro(details: BookingDetails): void {
    this.ask(async () => {
      const result = await this.jobActions.confirmKeepOnePro(idsOf(details), this.showFailure);
      if (!result) return;
      await this.util.showAlert('Kept One Pro', result, false, [{ text: 'Ok', role: 'cancel' }]);
      this.wayToSchedule.closePanel();
    });
  }

  rescheduleJob(details: BookingDetails): Promise<void> {
    return this.book.goToBookJob(rescheduleParams(details));
  }

  /** Opens the report of a no-show. If the pro claims that the customer has cancelled, there is no waiting time. */
  reportNoShow(details: BookingDetails, pro: JobProEntry['pro'] | undefined): Promise<void> {
    const values = { proName: pro?.first_name, hkId: pro?.id, jobId: idsOf(details).jobId };
    return this.panel.navigateTo('pro-did-not-show-up', values);
  }

  markNoShow(details: BookingDetails, pro: JobProEntry['pro']): Promise<unknown> {
    if (mayReportNoShow(details.booking.current_job.start_datetime_local, details.address.timezone))
      return this.reportNoShow(details, pro);
    return showNoShowWait(this.util);
  }

  async callPro(details: BookingDetails, pro: JobProEntry['pro'] | undefined): Promise<void> {
    // Shows the number on computers, few of which can make calls.
    if (this.windowService.isDesktopRes) return this.panel.navigateTo('call-pro', { ...idsOf(details) });
    const known = pro?.id ? pro : null;
    const detail =
      known && (await this.pros.getProDetail(known.id, idsOf(details).addressId).catch(() => null));
    if (!dial(numberOf(detail) ?? numberOf(known))) this.util.showError('Error calling pro');
  }

  goToMessageThreadPage(proId: number | null): Promise<void> {
    return this.panel.navigateTo('message-thread', { backPage: 'messages', proId });
  }

  goToEditBackupTimes(details: BookingDetails): Promise<void> {
    return this.panel.navigateTo('job-backup-times', { ...idsOf(details) });
  }

  goToRescheduleSkipPage(details: BookingDetails): Promise<void> {
    return this.panel.navigateTo('reschedule-cancel', { ...idsOf(details) });
  }

  goToMarkJobComplete(details: BookingDetails): Promise<void> {
    const { jobId, bookingId } = idsOf(details);
    const { price } = details.booking;
    return this.panel.navigateTo('mark-job-complete', {
      bookingId,
      jobId,
      price: price ? String(price / 100) : null,
      duration: details.service_type_details.duration_in_minutes,
    });
  }

  goToShareJobPage({ booking }: BookingDetails): Promise<void> {
    return this.panel.navigateTo('share-job', { bookingId: booking.id });
  }

  goToProPage(details: BookingDetails, proId: number): Promise<void> {
    const { addressId } = idsOf(details);
    return this.panel.navigateTo(`my-pro/${proId}`, {
      addressId,
      backPage: pathOf(details),
    });
  }

  goToNotificationDetailsPage(notification: NotificationDetailsParams): Promise<void> {
    return this.panel.navigateTo('notification-details', { ...notification });
  }

  goToBidsPage(details: BookingDetails): Promise<void> {
    const { addressId, ...ids } = idsOf(details);
    return this.panel.navigateTo('job-request-bids', { address: { id: addressId }, ...ids });
  }

  updateRequestedTimes(details: BookingDetails): Promise<void> {
    if (details.job_request_status) return this.editWaterfallRequest(details);
    return this.panel.navigateTo(`request-substitute/${idsOf(details).jobId}`);
  }

  private async editWaterfallRequest(details: BookingDetails): Promise<void> {
    const { booking, service_type_details: service } = details;
    const address = { id: booking.address_id };
    const date = formatDateTime(booking.current_job.start_datetime_local, 'MM-dd-yyyy');
    // The new request replaces this one, whose service, window, note and answers would otherwise be lost.
    const replacing = {
      isRescheduling: true,
      originalJobData: {
        originalBookingId: booking.id,
        serviceKey: service.key,
        lacksPro: true,
        originalWindow: {
          start_date_no_earlier_than: booking.start_date_no_earlier_than,
          start_time_no_earlier_than: booking.start_time_no_earlier_than,
          end_date_no_later_than: booking.end_date_no_later_than,
          end_time_no_later_than: booking.end_time_no_later_than,
        },
      },
    };
    if (await this.pros.checkIfHasPrivatePro()) {
      return this.book.goToBookJob({
        ...replacing,
        selectedTab: 'request',
        categoryId: categoryOf(details),
        address,
        date,
      });
    }
    return this.panel.navigateTo('request-job', {
      selectedService: {
        key: service.key,
        title: service.name,
        price: booking.price,
        duration: service.duration_in_minutes,
      },
      address,
      providedStartDate: date,
      planId: booking.plan_id,
      bookingId: booking.id,
      serviceTypeId: categoryOf(details),
      ...replacing,
    });
  }

  /**
   * Asks one question at a time. Buttons do not wait for it: otherwise the question's own buttons could not be
   * pressed.
   */
  private ask(question: () => Promise<void>): void {
    if (this.asking()) return;
    this.asking.set(true);
    question()
      .catch((error: unknown) => this.util.showError(errorMessage(error), 3000))
      .finally(() => this.asking.set(false));
  }
}

const categoryOf = (details: BookingDetails) => details.service_type_details.service_category?.id;
