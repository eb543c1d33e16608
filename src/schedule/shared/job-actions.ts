import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { formatCents } from '~/core/format/v-currency-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import type { Question } from '~/shell/confirm/question';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { feeNotice } from './cancellation-fee';
import { ScheduleService } from './schedule-service';
import { ScheduleWrites } from './schedule-writes';
import { WayToSchedule } from './way-to-schedule';

export interface JobIds {
  addressId: number;
  jobId: number;
  bookingId: number;
}

type OnFailure = Question['onFailure'];

/** The key under which the question keeps the tick of "Keep Auto-Schedule On". */
const KEEP_AUTO_SCHEDULE = 'keepAutomaticBookingOn';

/** The actions for a job on its card and on its page, each with its question. */
@Injectable({ providedIn: 'root' })
export class JobActions {
  private readonly billing = inject(AccountBillingService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly writes = inject(ScheduleWrites);
  private readonly reservations = inject(GuestReservationsService);
  private readonly confirmService = inject(ConfirmService);
  private readonly panel = inject(RightSidePanelService);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly util = inject(UtilService);

  /**
   * Asks, cancels this single job and says so. Resolves with whether it was skipped.
   *
   *     if (await this.jobActions.skipJob(ids)) await this.wayToSchedule.leaveJob(this.inPanel());
   */
  async skipJob({ addressId, jobId, bookingId }: JobIds, onFailure?: OnFailure): Promise<boolean> {
    const lastStay = this.autoScheduledStay(addressId, jobId);
    const body = Promise.all([this.feeToCancel(bookingId), lastStay]).then(([fee, stay]) => [
      translate('This will cancel the job (does not affect other jobs).'),
      fee,
      // Auto-schedule may stay on, but books no second job for this stay.
      stay && translate('No other job is booked for this stay.'),
    ]);
    let isAutoScheduled = true;
    const isSkipped = await this.confirmService.confirm({
      title: 'Skip Job?',
      body: body.then((end) => end.filter(Boolean).join(' ')),
      backText: 'Go Back',
      confirmText: 'Skip Job',
      isDestructive: true,
      reservationDateTime: lastStay.then((stay) => stay?.reservationDateTime),
      onFailure,
      confirmAction: async () => {
        const stay = await lastStay;
        // Saves a changed tick, also if the person changes it again after a failure.
        const isWanted = localStorage.getItem(KEEP_AUTO_SCHEDULE) !== 'false';
        if (stay && isWanted !== isAutoScheduled) {
          await this.reservations.toggleAutomaticBookingForReservation(stay.reservationId, isWanted);
          isAutoScheduled = isWanted;
        }
        await this.writes.cancelJob(bookingId);
      },
    });
    localStorage.removeItem(KEEP_AUTO_SCHEDULE);
    if (isSkipped) this.util.showSuccess('Job skipped');
    return isSkipped;
  }

  /** Like `feeNotice`, for a single booking. */
  async feeToCancel(bookingId: number): Promise<string> {
    // Read anew, since a fee may become due within the hour.
    const { booking } = await this.queries.fetch(this.schedule.booking(bookingId), 0);
    return feeNotice([booking]);
  }

  /** Asks, and lets the remaining pro alone do a job for two pros. Resolves with the result as a translated text. */
  async confirmKeepOnePro({ jobId, bookingId }: JobIds, onFailure?: OnFailure): Promise<string | null> {
    const paid = this.paidFor(jobId);
    const body = this.queries
      .fetch(this.schedule.booking(bookingId), 0)
      .then(({ booking }) =>
        booking.price_with_one_pro
          ? translate('The job then costs {price}.', { price: formatCents(booking.price_with_one_pro) })
          : translate('You’ll be billed the prorated rate.'),
      );
    const isKept = await this.confirmService.confirm({
      title: 'Keep Only 1 Pro?',
      body,
      backText: 'Go Back',
      confirmText: 'Confirm',
      onFailure,
      confirmAction: () => this.writes.keepOneProForTwoProJob(jobId),
    });
    if (!isKept) return null;
    // If a private pro remains, the whole amount becomes credit: private pros send bills.
    const back = (await paid) - (await this.paidFor(jobId));
    const result =
      back > 0 ? translate('{amount} is back as credit.', { amount: formatCents(back) }) : await body;
    return `${result} ${translate('Please contact the concierge with any questions.')}`;
  }

  /** Like `confirmKeepOnePro`, with the result as a page. */
  async keepOnlyOnePro(ids: JobIds, onFailure?: OnFailure): Promise<boolean> {
    const body = await this.confirmKeepOnePro(ids, onFailure);
    if (body) {
      await this.panel.navigateTo('success', {
        header: 'Kept One Pro',
        body,
        buttonText: 'Ok',
        buttonRoute: this.wayToSchedule.path(),
      });
    }
    return !!body;
  }

  /** In cents. NaN if the payment can't be read: then nothing is said about it. */
  private paidFor(jobId: number): Promise<number> {
    return this.queries.fetch(this.billing.cleaningBilling(jobId), 0).then(
      ({ amountUsedSum }) => amountUsedSum,
      () => NaN,
    );
  }

  private async autoScheduledStay(addressId: number, jobId: number) {
    const stay = await this.reservations.getLastReservationDetails(addressId, jobId);
    return stay?.showAutomaticBookingQuestion ? stay : null;
  }
}
