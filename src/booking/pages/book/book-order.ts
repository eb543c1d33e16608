/*
 * Works out what to send from the current choices, takes the payment, sends the order and leads
 * the person on. `wish` and the chosen time feed `draft`, which is also handed to `checkout`.
 * `confirmBooking` runs the sequence: payment, price check, for a job request a search for a free
 * time, then `submission`. Once an order is sent, `draft` comes from `submission` and no longer
 * follows the choices. A failure ends in `error`, and may open the card field through `needsCard`.
 */
import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { isRefusal } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { AvailableDay } from '../../services/available-times-service';
import { Checkout } from '../../services/checkout/checkout';
import { timesSearch } from '../../services/choosing/free-times';
import { buildBookingFormData } from '../../services/form/form-answers';
import { PriceCheck } from '../../services/prices/price-check';
import { ProChoicesService } from '../../services/pro-choices-service';
import { ConfirmPages } from '../../services/sending/confirm-pages';
import type { BookingDraft } from '../../shared/sending/booking-draft';
import { isDeclined } from '../../shared/sending/booking-failures';
import { BookingSubmission, type Sent } from '../../shared/sending/booking-submission';
import { BookChoices } from './book-choices';
import { type Wish, bookingDraft, proRequestDraft, requestDraft } from './book-drafts';
import { BookTimes } from './book-times';

/** The last step of the book page: turns the choices into an order, and sends it. */
@Injectable()
export class BookOrder {
  private readonly params = inject(PageParams);
  private readonly choices = inject(BookChoices);
  private readonly times = inject(BookTimes);
  private readonly proChoices = inject(ProChoicesService);
  private readonly queries = inject(QueryClient);
  private readonly priceCheck = inject(PriceCheck);
  private readonly pages = inject(ConfirmPages);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);
  private readonly viewer = inject(Viewer);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly inPanel = inject(IN_PANEL);
  private readonly lifetime = inject(DestroyRef);
  private readonly submission = new BookingSubmission();

  private readonly wish = computed((): Wish | undefined => {
    const { property, service, frequency, terms, moved, values, forms, answers } = this.choices;
    const [place, chosen, often, who] = [property(), service(), frequency(), this.times.who()];
    if (!place || !chosen || !often || !who || !this.choices.areDetailsValid()) return undefined;
    return {
      addressId: place.id,
      service: chosen,
      frequency: often,
      who,
      bookingType: this.choices.bookingType(),
      moved: { planId: values().planId, bookingId: moved.bookingId() },
      answers: buildBookingFormData(forms.data(), answers()),
      addsVeskPlus: terms.added() !== undefined,
    };
  });

  /** The sent order, or the one to send. Instead of a job request, sending books a free time if it finds one. */
  readonly draft = computed((): BookingDraft | undefined => {
    const [sent, wish, window] = [this.submission.sent(), this.wish(), this.times.window()];
    if (sent) return sent.draft;
    if (!wish || !this.times.isValid()) return undefined;
    // The order of these checks matters: a chosen pro with listed times must be caught here, or
    // the next line would turn the booking into a request to that pro.
    if (this.times.listsTimes()) return bookingDraft(wish, this.times.free.dates());
    if (wish.who.kind === 'pro') return proRequestDraft(wish, wish.who.id, this.times.requestDays());
    if (!window) return undefined;
    if (this.times.isRangeSelection()) return requestDraft(wish, window);
    const { start_date_no_earlier_than: date, start_time_no_earlier_than: time } = window;
    // One day and one hour, such as 10:00 on a single date, are booked directly. The empty list
    // names no pro for that time.
    return bookingDraft(wish, [{ date, time, homekeeper_ids: [] }]);
  });

  /**
   * Has to stand below `draft`: fields are initialised in order, and the signal itself is handed
   * over here.
   */
  readonly checkout = new Checkout(this.choices.terms, this.draft);
  readonly error = signal('');
  private readonly isSending = signal(false);
  /** Whether the order is on its way or booked, and so final. */
  readonly isFixed = computed(() => this.isSending() || !!this.submission.sent());

  constructor() {
    if (this.choices.values().entersCard) this.checkout.needsCard.set(true);
  }

  /** Called for another property, whose card may work. */
  forgetDeclinedCard(): void {
    if (!this.choices.values().hadCard) return;
    this.choices.keep({ hadCard: undefined, entersCard: undefined });
    this.checkout.needsCard.set(false);
  }

  @Loading({ bar: true })
  async confirmBooking(): Promise<void> {
    this.error.set('');
    this.isSending.set(true);
    try {
      const sent = await this.submitBooking();
      if (sent) await this.navigateAfterSuccess(sent);
    } catch (error) {
      // Has to run before `needsCard` changes below, since the text depends on whether the card
      // field was there during this attempt.
      this.error.set(this.submission.explain(error, { hasCardField: this.checkout.needsCard() }));
      // A declined card on file opens the card field for another attempt. If the field was already
      // open, or the person is a member, only the message appears.
      if (isDeclined(error) && !this.checkout.needsCard() && !this.viewer.isMember()) {
        this.choices.keep({ hadCard: true });
        this.checkout.needsCard.set(true);
      }
      // The failure may mean that a time is gone, so a loaded list is fetched again when the time
      // step next opens.
      this.times.markAsOutdated();
    } finally {
      this.isSending.set(false);
    }
  }

  /** Undefined if the person has something to correct. */
  private async submitBooking(): Promise<Sent | undefined> {
    // Read before the first await, so that the draft whose price is checked is also the one sent,
    // or passed along as `orElse`.
    const [draft, wish, report] = [this.draft(), this.wish(), this.report()];
    if (!draft) return undefined;
    if (this.submission.sent()) return this.submission.send(draft, { payment: {}, report });

    const payment = await this.checkout.payment();
    if (!payment) return undefined;
    await this.priceCheck.run(draft, this.choices.terms.prices());
    if (payment.card) this.choices.keep({ entersCard: true });
    // Only a job request is searched for; bookings and pro requests go out as drafted. If a time
    // turns up, the booking is sent with the request as its `orElse`.
    const first = wish && draft.kind === 'request' && (await this.firstFreeTime(wish));
    return first
      ? this.submission.send(first, { payment, report, orElse: draft })
      : this.submission.send(draft, { payment, report });
  }

  /** Rejects if the search gets no answer: a time may well be free. */
  private async firstFreeTime(wish: Wish): Promise<BookingDraft | undefined> {
    const [property, window] = [this.choices.property(), this.times.window()];
    if (!property || !window) return undefined;
    const search = this.proChoices.freeTimes(wish.who, {
      ...timesSearch(property, wish.service.key, wish.frequency),
      ...this.times.moved(),
      start_date: window.start_date_no_earlier_than,
      start_time: window.start_time_no_earlier_than,
      end_date: window.end_date_no_later_than,
      end_time: window.end_time_no_later_than,
    });
    // A refusal counts as no free times, so the request is sent as it stands. Other errors go up
    // to `confirmBooking`, and nothing is sent.
    const [day] = await this.queries.fetch(search, 0).catch((error: unknown): AvailableDay[] => {
      if (isRefusal(error)) return [];
      throw error;
    });
    // Takes the first time of the first day: if that day lists 09:00 and 11:00, 09:00 is booked.
    // An empty list, or a first day without times, gives undefined.
    const first = day?.times[0];
    return first && bookingDraft(wish, [{ date: day.date, time: first.time, homekeeper_ids: first.hk_ids }]);
  }

  private report() {
    const { pageVariant, service, frequency, showNonCleaningServices, subcategory } = this.choices;
    const category = showNonCleaningServices() && subcategory()?.name;
    return {
      variant: pageVariant(),
      has_credit_card: !this.checkout.needsCard(),
      service_type: service()?.key ?? null,
      frequency: frequency() ?? 'once',
      ...(category && { category }),
    };
  }

  private async navigateAfterSuccess({ draft }: Sent): Promise<void> {
    // Goes by the draft that was sent: a request may have ended as a booking at a free time, and
    // then the person reads that the job is booked.
    const news =
      draft.kind === 'booking'
        ? translate('Successfully booked your job!')
        : `${translate('Job Requested')}\n${this.times.summary()}`;
    // The page was left while the order was on its way, so a message is shown and nothing
    // navigates.
    if (this.lifetime.destroyed) return this.util.showSuccess(news);
    // `needsCard` is also true after a decline, and `hadCard` tells that case apart. A non-member
    // whose card on file was declined therefore goes on to the schedule, like one whose card
    // worked.
    if (this.viewer.isMember() || (this.checkout.needsCard() && !this.choices.values().hadCard))
      return this.pages.leadOnAfterCheckout(this.params, draft);
    if (!this.inPanel()) return this.panel.replacePage(this.params, 'schedule');
    this.wayToSchedule.closePanel();
    this.util.showSuccess(news);
  }
}
