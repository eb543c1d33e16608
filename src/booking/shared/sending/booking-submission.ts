import { Injectable, computed, inject } from '@angular/core';
import { addressQueryKeys } from '~/core/data/address-query-keys';
import { QueryClient } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { errorMessage, isRefusal } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { GiftCodeService } from '~/core/session/gift-code-service';
import { Handover } from '~/core/storage/handover';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { translate } from '~/core/translation/translation-service';
import { AddressesService } from '~/properties/shared/addresses-service';
import { PlaceholderJobs } from '~/schedule/shared/placeholder-jobs';
import { ReplacedJobs } from '~/schedule/shared/replaced-jobs';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { type BookingEventProperties, BookingEvents } from '../../services/booking-events';
import { isReschedule } from '../../services/booking-types';
import { BookingSender } from '../../services/sending/booking-sender';
import { BookingTraces, type Trace } from '../../services/sending/booking-traces';
import { type Payment, PaymentSteps } from '../../services/sending/payment-steps';
import { clockAt, hasPassed } from '../../services/times/booking-days';
import { categoryKeyOf } from '../service-option';
import {
  type BookingDraft,
  choiceOf,
  frequencyOf,
  replacedBy,
  sentTypeOf,
  startsOf,
  takesCodes,
} from './booking-draft';
import { ADD_CARD, DECLINED, DECLINED_AGAIN, isDeclined, lacksCard } from './booking-failures';
import { type OtherJob, cardsOf, othersLike, proOf, startOf } from './card-checks';

export interface SendOptions {
  /** By default, the code that the person came with, if there is one. */
  payment?: Payment;
  /** Sent if the back end refuses the draft: for example, a request if the first free time is gone. */
  orElse?: BookingDraft;
  /** Reports the event "booking_completed" with these properties. */
  report?: BookingEventProperties;
  /** Whether the work is only logged, and may be over. */
  isLogged?: boolean;
}

export interface Sent {
  /** The draft that was really sent: perhaps `orElse`, or the draft of an earlier press. */
  draft: BookingDraft;
  bookingId?: number;
}

/** A draft that was sent without an answer so far. `known` marks earlier work, which is not from this draft. */
interface UnansweredDraft {
  draft: BookingDraft;
  known: string[];
  /** The person's choices, to compare drafts: the first free time in a draft may be another by now. */
  choice: string;
}

/** How long the device keeps an unanswered draft: after a failure, people may close the page and come back. */
const COMING_BACK_MS = 10 * 60_000;

/** How far the booking has got. Kept among the page's values, so that it goes on after a reload or a return. */
interface Progress {
  unanswered?: UnansweredDraft;
  sent?: Sent;
  hasBoughtVeskPlus?: boolean;
  /** How far the cancelling of the replaced work has got. */
  cancelling?: 'tried' | 'done';
  lacksNote?: boolean;
  isFinished?: boolean;
  /** Whether the new job replaces another one, by the question that the person has answered. */
  answers?: Record<string, boolean>;
}

/** Pages with the same id among their values work on the same booking: one goes on where the other has stopped. */
export interface SharedSubmission {
  submissionId?: string;
  bookingProgress?: Progress;
}

const ID = 'submissionId' satisfies keyof SharedSubmission;
const PROGRESS = 'bookingProgress' satisfies keyof SharedSubmission;
const JUST_READ = 5000;

/** The last run of each shared submission, by its id. The person may leave a page while it sends. */
@Injectable({ providedIn: 'root' })
class EarlierRuns extends Map<string, Promise<unknown>> {}

/**
 * Sends a draft and everything that belongs to it. However often the person presses, it is booked once: another press
 * goes on with the step that failed. Make one for each page, where `inject()` works. The page decides what follows.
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
  private readonly traces = inject(BookingTraces);
  private readonly handover = inject(Handover);
  private readonly addresses = inject(AddressesService);
  private readonly placeholders = inject(PlaceholderJobs);
  private readonly replacedJobs = inject(ReplacedJobs);
  private readonly queries = inject(QueryClient);
  private readonly events = inject(BookingEvents);
  private readonly confirmService = inject(ConfirmService);
  private readonly giftCodes = inject(GiftCodeService);
  private readonly storage = inject(VeskStorage);
  private readonly earlierRuns = inject(EarlierRuns);

  private readonly paymentSteps = new PaymentSteps();
  private readonly progress = computed(() => this.params.get<Progress>(PROGRESS) ?? {});
  private running?: Promise<Sent>;

  /** What this page has booked. From then on, a press only does what is left, and needs neither card nor time. */
  readonly sent = computed(() => this.progress().sent);
  /** Whether nothing is left to do, here or on a page that shares the booking. */
  readonly isFinished = computed(() => !!this.progress().isFinished);
  /** Translated. Empty unless one part is done and another isn't. */
  readonly halfDone = computed(() => {
    const { sent, hasBoughtVeskPlus, cancelling, lacksNote } = this.progress();
    if (!sent) return hasBoughtVeskPlus ? translate('VESK+ is bought, but the job is not booked yet.') : '';
    if (cancelling === 'tried')
      return translate('The new booking is made, but the old one is not cancelled yet.');
    return lacksNote ? translate('The booking is made, but its note is not saved yet.') : '';
  });

  send(draft: BookingDraft, options: SendOptions = {}): Promise<Sent> {
    this.running ??= this.run(draft, options).finally(() => (this.running = undefined));
    const id = this.params.get<string>(ID);
    if (id) this.earlierRuns.set(id, this.running);
    return this.running;
  }

  /** The text for the person after `send` has failed. Only pages with a card field can ask for another card. */
  explain(error: unknown, { hasCardField = true } = {}): string {
    const declined = lacksCard(error) ? ADD_CARD : hasCardField ? DECLINED_AGAIN : DECLINED;
    const reason = translate(isDeclined(error) ? declined : errorMessage(error));
    return `${this.halfDone()} ${reason}`.trim();
  }

  /** The values for another page that continues this booking. */
  share(): SharedSubmission {
    const submissionId = this.params.get<string>(ID) ?? `booking-${Date.now()}`;
    this.params.set({ [ID]: submissionId });
    return { submissionId, bookingProgress: this.progress() };
  }

  /** What this page, or one that shares the booking, has booked, even if the answer was lost. Sends nothing. */
  async findSent(): Promise<Sent | undefined> {
    await this.catchUp();
    const { sent, unanswered } = this.progress();
    const found = sent ?? (unanswered && (await this.arrivalOf(unanswered)));
    if (found && !sent) await this.settle(found.draft, found);
    return found;
  }

  private async run(draft: BookingDraft, options: SendOptions): Promise<Sent> {
    await this.catchUp();
    const sent =
      this.sent() ?? (await this.settleUnanswered(draft, options)) ?? (await this.payAndBook(draft, options));
    if (this.progress().isFinished) return sent;
    try {
      await this.cancelReplaced(sent.draft);
      await this.saveNote(sent);
      this.keep({ lacksNote: undefined, isFinished: true });
      if (takesCodes(draft)) this.giftCodes.remove();
      this.finish(sent, options);
      return sent;
    } finally {
      this.queries.invalidate(['schedule'], addressQueryKeys.all, ['pros'], ['me'], ...MONEY);
    }
  }

  /** If there is work of the same kind on the day of a new single job, asks whether the new job replaces it. */
  private async besideOthers(draft: BookingDraft, choice: string): Promise<BookingDraft> {
    const isNew =
      !replacedBy(draft) && !isReschedule(draft.bookingType) && draft.kind !== 'substitute_request';
    if (!isNew || frequencyOf(draft) !== 'once') return draft;
    const others = othersLike(draft, await this.traces.cardsAt(draft.addressId, JUST_READ));
    if (!others.length) return draft;
    let replaced: OtherJob | undefined;
    for (const other of others)
      if (!replaced && (await this.isReplaced(otherText(other, draft), choice))) replaced = other;
    const keeps = others.filter((other) => other !== replaced).flatMap(({ ends }) => ends.bookingId ?? []);
    const { ends } = replaced ?? {};
    // Leaves it to the back end to end the other job, which happens only if the asked pro says yes.
    if (draft.kind === 'pro_request' && ends?.bookingId)
      return { ...draft, keeps, body: { ...draft.body, reschedule_booking_id: ends.bookingId } };
    return { ...draft, keeps, ...(ends && { replaces: ends }) };
  }

  /** Asks whether the new job replaces another one. Another press doesn't ask again. */
  private async isReplaced(body: string, choice: string): Promise<boolean> {
    const question = `${choice} ${body}`;
    const { answers } = this.progress();
    const answer =
      answers?.[question] ??
      (await this.confirmService.choose({
        title: 'Replace the Other Job?',
        body,
        backText: 'Keep Both',
        confirmText: 'Replace',
      }));
    if (answer === undefined) throw new Error(translate('The job is not booked yet.'));
    this.keep({ answers: { ...answers, [question]: answer } });
    return answer;
  }

  /**
   * Finds out whether an unanswered draft has arrived after all, from here or from a page that is closed by now. If the
   * person now wants something else for the same property, tells them first: they may want both.
   */
  private async settleUnanswered(draft: BookingDraft, options: SendOptions): Promise<Sent | undefined> {
    const unanswered = this.progress().unanswered ?? (await this.earlierUnanswered(draft));
    if (!unanswered) return undefined;
    const sent = await this.arrivalOf(unanswered);
    const isSame = unanswered.choice === choiceOf(options.orElse ?? draft);
    if (sent && !isSame) await this.saveNote(sent);
    await this.settle(unanswered.draft, isSame ? sent : undefined);
    if (!sent || isSame) return sent;
    if (await this.traces.isMoved(sent, draft)) return undefined;
    const when = momentText(
      startsOf(unanswered.draft).map(({ date, start_time }) => `${date}T${start_time}`)[0],
    );
    const arrived = translate('Your earlier booking for {when} has arrived.', { when });
    // Offers no second try: the earlier booking has already moved the old work.
    if (replacedBy(draft)) throw new Error(arrived);
    throw new Error(`${arrived} ${translate('Press again if you want another one.')}`);
  }

  private async arrivalOf({ draft, known }: UnansweredDraft): Promise<(Sent & Trace) | undefined> {
    const trace = await this.traces.arrival(draft, known);
    return trace && { draft, ...trace };
  }

  private async payAndBook(wanted: BookingDraft, options: SendOptions): Promise<Sent> {
    const { orElse, isLogged } = options;
    const choice = choiceOf(orElse ?? wanted);
    if (!isLogged) await this.refusePast(wanted);
    const draft = isLogged ? wanted : await this.besideOthers(wanted, choice);
    await this.refuseAccepted(draft);
    // Takes the draft as its page has shown it, because the sum there includes the code.
    const payment = options.payment ?? (await this.paymentSteps.waitingCode(wanted));
    try {
      await this.paymentSteps.run(wanted, payment, () => this.keep({ hasBoughtVeskPlus: true }));
      return await this.book(draft, choice, payment).catch((error: unknown) => {
        if (!orElse || !isRefusal(error) || isDeclined(error)) throw error;
        // The request may find no pro, so it replaces the other job only if that job has no pro either.
        const { keeps, replaces } = draft;
        return this.book({ ...orElse, keeps, ...(replaces?.lacksPro && { replaces }) }, choice, payment);
      });
    } catch (error) {
      if (isDeclined(error)) this.paymentSteps.cardWasDeclined();
      throw error;
    }
  }

  /** Refuses a past time for a private pro: the back end can't tell such a booking from a logged job. */
  private async refusePast(draft: BookingDraft): Promise<void> {
    if (draft.kind !== 'booking' || !draft.pro?.private) return;
    const { timezone } = await this.addresses.getAddress(draft.addressId);
    const now = clockAt(timezone, Date.now());
    if (startsOf(draft).some(({ date, start_time }) => hasPassed(now, date, start_time))) {
      throw new Error('This time has passed. Please choose another one.');
    }
  }

  /** A pro may have accepted the old job since the person saw it. Sending would cancel that job, or add a second. */
  private async refuseAccepted({ addressId, replaces }: BookingDraft): Promise<void> {
    if (!replaces?.lacksPro) return;
    const [card] = cardsOf(replaces, await this.traces.cardsAt(addressId));
    if (!card && replaces.proRequestId) throw new Error('This request is no longer open.');
    const pro = card && proOf(card);
    if (!pro) return;
    const values = { name: pro.first_name, when: momentText(startOf(card)) };
    throw new Error(translate('{name} has accepted this job for {when}. It stays as it is.', values));
  }

  private async book(draft: BookingDraft, choice: string, payment: Payment): Promise<Sent> {
    const [first] = draft.kind === 'substitute_request' ? [] : startsOf(draft);
    if (first) this.placeholders.addSkeletonJobToCalendar(first.date, first.start_time, draft.addressId);
    try {
      const known = await this.traces.known(draft);
      await this.rememberUnanswered({ draft, known, choice });
      const along = { referral_code: payment.referralCode, billing: this.paymentSteps.billing };
      const bookingId = await this.sender.create(draft, along).catch(async (error: unknown) => {
        if (isRefusal(error)) await this.settle(draft, undefined);
        throw error;
      });
      await this.settle(draft, { draft, bookingId });
      return { draft, bookingId };
    } finally {
      if (first) this.placeholders.removeSkeletonJobFromCalendar();
    }
  }

  /** Cancels the old work last, so a refusal loses nothing. If one pro is asked, the back end does it at their yes. */
  private async cancelReplaced(draft: BookingDraft): Promise<void> {
    const replaced = replacedBy(draft);
    const { cancelling } = this.progress();
    if (!replaced || draft.kind === 'pro_request' || cancelling === 'done') return;
    const isGone =
      cancelling === 'tried' && !cardsOf(replaced, await this.traces.cardsAt(draft.addressId)).length;
    this.keep({ cancelling: 'tried' });
    if (!isGone) await this.sender.cancel(draft.addressId, replaced);
    this.keep({ cancelling: 'done' });
  }

  private async saveNote({ bookingId, draft: { note = '', formerNote: before = '' } }: Sent): Promise<void> {
    const entered = note.trim();
    if (!bookingId || entered === before) return;
    try {
      await this.sender.saveNote(bookingId, { before, entered });
    } catch (error) {
      this.keep({ lacksNote: true });
      throw error;
    }
  }

  private finish({ draft, bookingId }: Sent, { orElse, report }: SendOptions): void {
    const movedId = draft.replaces?.bookingId;
    if (movedId && draft.kind !== 'pro_request') this.replacedJobs.note(movedId, bookingId);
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

  // If the device can't store the unanswered draft, the booking still goes on.
  private async rememberUnanswered(unanswered: UnansweredDraft): Promise<void> {
    this.keep({ unanswered });
    const until = Date.now() + COMING_BACK_MS;
    await this.storage.save(unansweredKey(unanswered.draft), unanswered, until).catch(() => undefined);
  }

  private earlierUnanswered(draft: BookingDraft): Promise<UnansweredDraft | null> {
    return this.storage.retrieve<UnansweredDraft>(unansweredKey(draft)).catch(() => null);
  }

  /**
   * Forgets an unanswered draft once its outcome is known. `sent` is what the draft has booked; undefined if it has
   * booked nothing, or if the person now wants something else.
   */
  private async settle(draft: BookingDraft, sent: Sent | undefined): Promise<void> {
    this.keep({ unanswered: undefined, ...(sent && { sent }) });
    await this.storage.delete(unansweredKey(draft)).catch(() => undefined);
  }

  private async catchUp(): Promise<void> {
    const id = this.params.get<string>(ID);
    if (!id) return;
    await this.earlierRuns.get(id)?.catch(() => undefined);
    const shared = this.handover.take<Progress>(id);
    if (shared) this.save(shared);
  }

  private keep(change: Progress): void {
    this.save({ ...this.progress(), ...change });
  }

  private save(progress: Progress): void {
    const id = this.params.get<string>(ID);
    if (id) this.handover.leave(id, progress);
    this.params.set({ [PROGRESS]: progress });
  }
}

const unansweredKey = ({ addressId, service }: BookingDraft): string =>
  `unanswered booking ${addressId} ${categoryKeyOf(service.key)}`;

const momentText = (start = ''): string =>
  `${formatDateTime(start, 'ddd MMM d')} ${start.includes('T') ? formatDateTime(start, 'h:mma') : ''}`.trim();

function otherText({ ends, service, start, name = '', stays }: OtherJob, draft: BookingDraft): string {
  const values = { service: serviceTitle(service), when: momentText(start), name };
  if (ends.proRequestId) {
    const question = translate(
      'You have asked {name} for {service} on {when}. Does this job take its place?',
      values,
    );
    if (!stays) return question;
    return `${question} ${translate('If so, the job on {when} stays.', { when: momentText(stays) })}`;
  }
  const question = translate(
    ends.lacksPro
      ? 'You already have {service} on {when}, still without a pro. Does this job take its place?'
      : 'You already have {service} with {name} on {when}. Does this job take its place?',
    values,
  );
  if (draft.kind !== 'pro_request') return question;
  return `${question} ${translate('If so, the other job stays until {name} says yes.', { name: draft.pro?.name ?? '' })}`;
}
