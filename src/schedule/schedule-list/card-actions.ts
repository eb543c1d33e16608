import { DestroyRef, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { ClientService } from '~/account/shared/client-service';
import { BookService } from '~/booking/shared/book-service';
import { rescheduleParams } from '~/booking/shared/reschedule-params';
import { QueryClient } from '~/core/data/query-client';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { errorMessage } from '~/core/http/api-error';
import { Viewer } from '~/core/session/viewer';
import { UtilService } from '~/core/util/util-service';
import type { JobCard } from '~/models/job-card';
import type { JobPro } from '~/models/job-pro';
import { isRecurring } from '~/models/plan';
import { ProsService } from '~/pros/shared/pros-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ChangePro } from '../change-pro';
import { JobActions } from '../shared/job-actions';
import { jobPath } from '../shared/job-path';
import { ScheduleService } from '../shared/schedule-service';
import { WayToSchedule } from '../shared/way-to-schedule';
import { ShownProperty } from './shown-property';

/** The actions of a property's cards. The page provides this. */
@Injectable()
export class CardActions {
  private readonly shown = inject(ShownProperty);
  private readonly client = inject(ClientService);
  private readonly viewer = inject(Viewer);
  private readonly pros = inject(ProsService);
  private readonly schedule = inject(ScheduleService);
  private readonly queries = inject(QueryClient);
  private readonly book = inject(BookService);
  private readonly changePro = inject(ChangePro);
  private readonly jobActions = inject(JobActions);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly panel = inject(RightSidePanelService);
  private readonly router = inject(Router);
  private readonly util = inject(UtilService);
  private readonly lifetime = inject(DestroyRef);

  private isBusy = false;
  private readonly showFailure = (message: string) => this.shown.errorMessage.set(message);

  private get address() {
    return { id: this.shown.id() };
  }

  async bookJob(bookingType: 'add_job' | 'add_one_time_job'): Promise<void> {
    const { address } = this;
    await this.client.getMe(true);
    await this.book.goToBookJob({ address, bookingType });
  }

  addJob(): void {
    this.start(async () => {
      // Whether to offer a plan, not only a single job.
      const hasChoice =
        this.viewer.isRental() ||
        !this.shown.property()?.plans?.some(isRecurring) ||
        (await this.pros.checkIfHasPrivatePro().catch(() => false));
      await this.bookJob(hasChoice ? 'add_job' : 'add_one_time_job');
    });
  }

  async rescheduleJob(card: JobCard): Promise<void> {
    const { job, booking } = card.template_data;
    if (job?.allowed_actions?.includes('reschedule_booking')) {
      const details = await this.queries.fetch(this.schedule.booking(idsOf(card).bookingId));
      if (this.lifetime.destroyed) return;
      return this.book.goToBookJob(rescheduleParams(details));
    }
    return this.book.goToBookJob({
      address: this.address,
      bookingType: 'add_one_time_job',
      planId: booking?.plan_id ?? undefined,
      categoryId: serviceOf(card)?.service_category.id,
      defaultBookingKey: serviceOf(card)?.key,
      ...idsOf(card),
    });
  }

  skipJob(card: JobCard): void {
    this.start(async () => {
      if (!(await this.jobActions.skipJob({ addressId: this.shown.id(), ...idsOf(card) }, this.showFailure)))
        return;
      this.shown.errorMessage.set('');
      await this.wayToSchedule.open();
    });
  }

  keepOnlyOnePro(card: JobCard): void {
    this.start(() =>
      this.jobActions.keepOnlyOnePro({ addressId: this.shown.id(), ...idsOf(card) }, this.showFailure),
    );
  }

  /** The action of a button that the back end offers for a job without a pro; undefined if unknown. */
  unassignedAction(action: string, card: JobCard): (() => unknown) | undefined {
    switch (action) {
      case 'keep_one_homekeeper':
        return () => this.keepOnlyOnePro(card);
      case 'reschedule_cleaning':
        return () => this.rescheduleJob(card);
      case 'skip_cleaning':
      case 'cancel_substitute':
        return () => this.skipJob(card);
      case 'same_day_cleaning_page_v1':
        return () => this.requestSameDay(card);
      case 'request_substitute':
        return () => this.requestSubstitute(card);
      default:
        return undefined;
    }
  }

  requestSubstitute(card: JobCard): Promise<void> {
    return this.panel.navigateTo(`request-substitute/${idsOf(card).jobId}`);
  }

  goToChangePro(card: JobCard): Promise<void> {
    return this.changePro
      .goToChangePro(card, this.shown.id())
      .catch((error: unknown) => this.showFailure(errorMessage(error)));
  }

  goToJobPage(card: JobCard): Promise<void> {
    const { jobId, bookingId } = idsOf(card);
    const addressId = this.shown.id();
    const values = { addressId, bookingId, backPage: this.router.url };
    return this.panel.navigateTo(jobPath({ id: jobId, addressId }), values);
  }

  goToBidsPage(card: JobCard): Promise<void> {
    return this.panel.navigateTo('job-request-bids', { address: this.address, ...idsOf(card) });
  }

  goToReservation(card: JobCard): Promise<void> {
    const reservationId = Number(card.id.replace('guest_reservation-', ''));
    return this.panel.navigateTo('reservation', { reservationId });
  }

  contactPro(card: JobCard): Promise<void> {
    return this.panel.navigateTo('call-pro', { addressId: this.shown.id(), jobId: idsOf(card).jobId });
  }

  needsWork(card: JobCard, pro: JobPro): Promise<void> {
    const path = `needs-work-what-happened/${idsOf(card).jobId}/${pro.homekeeper_job_id}`;
    return this.panel.navigateTo(path, { firstName: pro.first_name });
  }

  loveIt(card: JobCard, pro: JobPro): Promise<void> {
    return this.panel.navigateTo(`love-it/${idsOf(card).jobId}/${pro.homekeeper_job_id}`);
  }

  reportNoShow(card: JobCard, pro: JobPro | undefined): Promise<void> {
    return this.panel.navigateTo('pro-did-not-show-up', {
      proName: pro?.first_name,
      hkId: pro?.id,
      ...idsOf(card),
    });
  }

  private requestSameDay(card: JobCard): Promise<void> {
    const { job, booking } = card.template_data;
    return this.panel.navigateTo('request-job', {
      selectedService: { key: serviceOf(card)?.key },
      address: this.address,
      planId: booking?.plan_id,
      bookingId: booking?.id,
      bookingType: 'reschedule_job',
      providedStartDate: formatDateTime(job?.start_datetime_local, 'MM-dd-yyyy'),
      originalJobData: { originalTime: job?.start_datetime_local?.slice(11, 16), lacksPro: true },
    });
  }

  /** Runs one action at a time. Buttons do not wait for it: otherwise its question's buttons could not be pressed. */
  private start(action: () => Promise<unknown>): void {
    if (this.isBusy) return;
    this.isBusy = true;
    action()
      .catch((error: unknown) => this.util.showError(errorMessage(error)))
      .finally(() => (this.isBusy = false));
  }
}

function serviceOf({ template_data: { job, booking } }: JobCard) {
  return job?.service_type_details ?? booking?.bookable_service;
}

function idsOf({ template_data: { job, booking } }: JobCard) {
  return { jobId: Number(job?.id), bookingId: Number(booking?.id) };
}
