import { Injectable, computed, inject } from '@angular/core';
import { addressQueryKeys } from '~/core/data/address-query-keys';
import { QueryClient } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { errorMessage, isRefusal } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { GiftCodeService } from '~/core/session/gift-code-service';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { translate } from '~/core/translation/translation-service';
import type { JobCard } from '~/models/job-card';
import { AddressesService } from '~/properties/addresses-service';
import { PlaceholderJobs } from '~/schedule/placeholder-jobs';
import { ScheduleService } from '~/schedule/schedule-service';
import { type BookingEventProperties, BookingEvents } from '../booking-events';
import { isReschedule } from '../booking-types';
import { type BookingDraft, type Replaced, sentTypeOf, startsOf } from './booking-draft';
import { DECLINED_AGAIN, isDeclined } from './booking-failures';
import { BookingSender } from './booking-sender';
import { cardsLike, cardsOf, collides, markOf } from './card-checks';
import { type Payment, PaymentSteps } from './payment-steps';

export interface SendOptions {
  payment?: Payment;
  /** Sent in the draft's place when the back end refuses that: a request where the first free time is gone. */
  orElse?: BookingDraft;
  /** With it, "booking_completed" is told. */
  report?: BookingEventProperties;
}

export interface Sent {
  /** The one that went: it may be `orElse`, or that of an earlier press. */
  draft: BookingDraft;
  bookingId?: number;
}

/** A draft that was sent without an answer coming, and the marks of the cards like it that were there before. */
interface Doubt {
  draft: BookingDraft;
  known: string[];
}

/** Kept among the page's values, so that a reload or a return to the page goes on from here. */
interface Progress {
  doubt?: Doubt;
  sent?: Sent;
  /** Of what the draft replaces. */
  cancelling?: 'tried' | 'done';
  isFinished?: boolean;
}

const PROGRESS = 'bookingProgress';

/** The last doubt outlives its page: who goes back and confirms the same again is on a new one. */
@Injectable({ providedIn: 'root' })
class LastDoubt {
  doubt?: Doubt;
}

/**
 * Sends a draft with all that belongs to it, and books it once however often the person presses: a further press goes
 * on from the step that failed. One for each page; make it where `inject()` works. The page has its own ending.
 *
 *     private readonly submission = new BookingSubmission();
 *
 *     try {
 *       const { draft } = await this.submission.send(this.draft());
 *     } catch (error) {
 *       this.error.set(this.submission.explain(error));
 *     }
 */
export class BookingSubmission {
  private readonly params = inject(PageParams);
  private readonly sender = inject(BookingSender);
  private readonly schedule = inject(ScheduleService);
  private readonly addresses = inject(AddressesService);
  private readonly placeholders = inject(PlaceholderJobs);
  private readonly queries = inject(QueryClient);
  private readonly events = inject(BookingEvents);
  private readonly giftCodes = inject(GiftCodeService);
  private readonly storage = inject(VeskStorage);
  private readonly last = inject(LastDoubt);

  private readonly paymentSteps = new PaymentSteps();
  private readonly progress = computed(() => this.params.get<Progress>(PROGRESS) ?? {});
  private running?: Promise<Sent>;

  /** What this page has booked. From then on a press only finishes, and needs no card or time. */
  readonly sent = computed(() => this.progress().sent);
  /** Translated; empty unless only one half of a replacement is done. */
  readonly halfDone = computed(() => {
    const { sent, cancelling } = this.progress();
    if (!sent)
      return cancelling === 'done'
        ? translate('The old booking is cancelled, but the new one is not made yet.')
        : '';
    return cancelling === 'tried'
      ? translate('The new booking is made, but the old one is not cancelled yet.')
      : '';
  });

  send(draft: BookingDraft, options: SendOptions = {}): Promise<Sent> {
    return (this.running ??= this.run(draft, options).finally(() => (this.running = undefined)));
  }

  /** What to tell the person about a failure of `send`. */
  explain(error: unknown): string {
    const reason = translate(isDeclined(error) ? DECLINED_AGAIN : errorMessage(error));
    return `${this.halfDone()} ${reason}`.trim();
  }

  private async run(draft: BookingDraft, options: SendOptions): Promise<Sent> {
    const sent = this.sent() ?? (await this.settleDoubt(draft)) ?? (await this.payAndBook(draft, options));
    if (this.progress().isFinished) return sent;
    this.keep({ sent, doubt: undefined });
    try {
      await this.cancelReplaced(sent.draft);
      await this.sender.saveNote(sent.bookingId, sent.draft.note);
      this.keep({ isFinished: true });
      this.finish(sent, options);
      return sent;
    } finally {
      this.queries.invalidate(['schedule'], addressQueryKeys.all, ['pros'], ['me'], ...MONEY);
    }
  }

  /** Whether a draft whose answer was lost has arrived after all. */
  private async settleDoubt(draft: BookingDraft): Promise<Sent | undefined> {
    const isSame = JSON.stringify(this.last.doubt?.draft.body) === JSON.stringify(draft.body);
    const doubt = this.progress().doubt ?? (isSame ? this.last.doubt : undefined);
    if (!doubt) return undefined;
    const cards = cardsLike(doubt.draft, await this.cardsAt(doubt.draft.addressId));
    const card = cards.find((one) => !doubt.known.includes(markOf(one)));
    this.doubt(undefined);
    return card && { draft: doubt.draft, bookingId: card.template_data.booking?.id };
  }

  private async payAndBook(draft: BookingDraft, { payment, orElse }: SendOptions): Promise<Sent> {
    try {
      await this.paymentSteps.run(draft, payment);
      return await this.book(draft, payment).catch((error: unknown) => {
        if (!orElse || !isRefusal(error) || isDeclined(error)) throw error;
        return this.book(orElse, payment);
      });
    } catch (error) {
      if (isDeclined(error)) this.paymentSteps.cardWasDeclined();
      throw error;
    }
  }

  private async book(draft: BookingDraft, payment: Payment | undefined): Promise<Sent> {
    const [first] = draft.kind === 'substitute_request' ? [] : startsOf(draft);
    if (first) this.placeholders.addSkeletonJobToCalendar(first.date, first.start_time, draft.addressId);
    try {
      const cards = await this.cardsAt(draft.addressId);
      if (await this.mustCancelFirst(draft, cards)) await this.cancelReplaced(draft);
      this.doubt({ draft, known: cardsLike(draft, cards).map(markOf) });
      const bookingId = await this.sender.create(draft, payment?.referralCode).catch((error: unknown) => {
        if (isRefusal(error)) this.doubt(undefined);
        throw error;
      });
      this.keep({ sent: { draft, bookingId } });
      this.doubt(undefined);
      return { draft, bookingId };
    } finally {
      if (first) this.placeholders.removeSkeletonJobFromCalendar();
    }
  }

  /** The old work goes last, so that a refusal loses nothing. Not so where it stands in the way of the new. */
  private async mustCancelFirst(draft: BookingDraft, cards: JobCard[]): Promise<boolean> {
    const replaced = replacedBy(draft);
    if (!replaced) return false;
    if (collides(draft, cardsOf(replaced, cards))) return true;
    if (!replaced.planId) return false;
    // A new single job would join the plan of single jobs, and go with it.
    const { plans = [] } = await this.addresses.getAddress(draft.addressId);
    const isOfSingleJobs = plans.some(
      ({ id, plan_frequency }) => id === replaced.planId && plan_frequency === 'once',
    );
    return isOfSingleJobs && !('frequency' in draft.body && draft.body.frequency !== 'once');
  }

  private async cancelReplaced(draft: BookingDraft): Promise<void> {
    const replaced = replacedBy(draft);
    const { cancelling } = this.progress();
    if (!replaced || cancelling === 'done') return;
    const isGone = cancelling === 'tried' && !cardsOf(replaced, await this.cardsAt(draft.addressId)).length;
    this.keep({ cancelling: 'tried' });
    if (!isGone) await this.sender.cancel(draft.addressId, replaced);
    this.keep({ cancelling: 'done' });
  }

  private finish({ draft }: Sent, { payment, orElse, report }: SendOptions): void {
    if (payment && draft.kind !== 'pro_request') this.giftCodes.remove();
    void this.storage.save('cartMetadata', null);
    if (!report || isReschedule(draft.bookingType)) return;
    const isNewWork = draft.kind === 'booking' || draft.kind === 'request';
    this.events.capture(
      'booking_completed',
      isNewWork ? sentTypeOf(draft) : (draft.bookingType ?? 'add_job'),
      {
        submission_type: orElse && draft.kind === 'booking' ? 'range_to_booking' : draft.kind,
        service_type_key: draft.service.key,
        // Not translated: for analytics.
        category: 'House Cleaning',
        ...report,
      },
    );
  }

  private cardsAt(addressId: number): Promise<JobCard[]> {
    return this.queries.fetch(this.schedule.fullCards(addressId), 0);
  }

  private doubt(doubt: Doubt | undefined): void {
    this.last.doubt = doubt;
    this.keep({ doubt });
  }

  private keep(change: Progress): void {
    this.params.set({ [PROGRESS]: { ...this.progress(), ...change } });
  }
}

function replacedBy({ replaces }: BookingDraft): Replaced | undefined {
  return replaces && Object.values(replaces).some(Boolean) ? replaces : undefined;
}
