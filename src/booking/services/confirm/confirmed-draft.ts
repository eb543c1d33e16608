import { afterNextRender, computed, effect, inject, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { isRecurring } from '~/models/plan';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { type BookingDraft, frequencyOf, movedBy, startsOf } from '../../shared/sending/booking-draft';
import { BookingEvents } from '../booking-events';
import { BookingTerms } from '../prices/booking-terms';
import { PriceCheck } from '../prices/price-check';
import { SEARCH_AGENT } from '../pro-choice';
import { type ConfirmBookingParams, ConfirmPages } from '../sending/confirm-pages';
import { frequencyText, jobLossOf, lossOf, planLossOf, serviceText } from '../sending/draft-summary';
import { clockAt } from '../times/booking-days';

/** What both confirm pages need: the draft among their values, and the terms for booking it. */
export class ConfirmedDraft {
  private readonly params = inject(PageParams);
  private readonly schedule = inject(ScheduleService);
  private readonly priceCheck = inject(PriceCheck);

  readonly values = computed(() => this.params.all() as Partial<ConfirmBookingParams>);
  readonly draft = computed(() => this.values().draft);
  readonly terms = new BookingTerms(() => ({
    addressId: this.draft()?.addressId,
    bookingType: this.draft()?.bookingType,
    movedBookingId: movedBy(this.draft())?.bookingId,
    addsVeskPlus: this.values().addsVeskPlus && !this.draft()?.pro?.private,
  }));
  readonly service = computed(() => this.text(serviceText));
  readonly frequency = computed(() => this.text((draft) => frequencyText(draft, this.terms.prices())));
  private readonly replacedJob = query(() => {
    const draft = this.draft();
    const { bookingId, lacksPro } = (draft?.kind !== 'booking' && draft?.replaces) || {};
    return bookingId && !lacksPro ? this.schedule.booking(bookingId) : null;
  });
  /** The plan that a booking moves. Undefined for a single job, which the page names beside its new time. */
  private readonly movedPlan = computed(() => {
    const draft = this.draft();
    if (draft?.kind !== 'booking' || draft.bookingType !== 'reschedule_plan') return undefined;
    const planId = movedBy(draft)?.planId;
    return this.terms.property()?.plans?.find((plan) => plan.id === planId && isRecurring(plan));
  });
  private readonly cards = query(() => {
    const [draft, plan] = [this.draft(), this.movedPlan()];
    return draft && plan ? this.schedule.cards(draft.addressId) : null;
  });
  /** What happens to the old work, translated. */
  readonly loss = computed(() => {
    const draft = this.draft();
    const [plan, cards = []] = [this.movedPlan(), this.cards.data()];
    if (draft && plan) {
      const clock = clockAt(this.terms.property()?.timezone);
      return jobLossOf(plan.id, cards, { frequency: frequencyOf(draft), starts: startsOf(draft), clock });
    }
    const isOne = draft?.kind === 'pro_request';
    const asked = { name: (isOne && draft.pro?.name) || translate(SEARCH_AGENT.name), isOne };
    return isOne && draft.replaces?.planId ? planLossOf(asked) : lossOf(this.replacedJob.data(), asked);
  });
  readonly load = together(this.terms.load, this.replacedJob, this.cards);
  /** Whether the page shows price and loss, which the person has to read before they confirm. */
  readonly isTold = computed(() => !!this.terms.prices() && !!this.load.data() && !this.load.pending());
  /** For the page below, whose prices depend on whether VESK+ is bought. */
  readonly backValues = computed(() => ({ addsVeskPlus: this.values().addsVeskPlus ?? false }));

  constructor() {
    const [pages, events] = [inject(ConfirmPages), inject(BookingEvents)];
    if (!this.draft()) afterNextRender(() => void pages.showIssueAccessingPage(this.params));
    const arrival = effect(() => {
      const [draft, prices] = [this.draft(), this.terms.prices()];
      if (!draft || !prices) return;
      untracked(() =>
        events.capture('booking_confirm_reached', prices.bookingType, { has_credit_card: prices.hasCard }),
      );
      arrival.destroy();
    });
  }

  /** The draft to send. It only buys VESK+ if the page says so. Rejects if the price on the page is no longer true. */
  async toSend(draft: BookingDraft): Promise<BookingDraft> {
    if (!this.values().bookingProgress?.sent) {
      await this.priceCheck.run(this.draft(), this.terms.prices(), (renewed) =>
        this.params.set({ draft: renewed }),
      );
    }
    return { ...draft, addsVeskPlus: this.terms.added() !== undefined };
  }

  private text(of: (draft: BookingDraft) => string): string {
    const draft = this.draft();
    return draft ? of(draft) : '';
  }
}
