import { afterNextRender, computed, effect, inject, untracked } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import type { BookingDraft } from '../../shared/sending/booking-draft';
import { BookingEvents } from '../booking-events';
import { BookingTerms } from '../prices/booking-terms';
import { type ConfirmBookingParams, ConfirmPages } from '../sending/confirm-pages';
import { frequencyText, serviceText } from '../sending/draft-summary';

/** What both confirm pages are about: the draft among their values, and the terms on which it is booked. */
export class ConfirmedDraft {
  private readonly params = inject(PageParams);

  readonly values = computed(() => this.params.all() as Partial<ConfirmBookingParams>);
  readonly draft = computed(() => this.values().draft);
  readonly terms = new BookingTerms(() => ({
    addressId: this.draft()?.addressId,
    bookingType: this.draft()?.bookingType,
    addsVeskPlus: this.values().addsVeskPlus && !this.draft()?.pro?.private,
  }));
  readonly service = computed(() => this.text(serviceText));
  readonly frequency = computed(() => this.text((draft) => frequencyText(draft, this.terms.prices())));
  /** For the page below, which shows its prices by it. */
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

  /** VESK+ is bought exactly when its line is on the page. */
  toSend(draft: BookingDraft): BookingDraft {
    return { ...draft, addsVeskPlus: this.terms.added() !== undefined };
  }

  private text(of: (draft: BookingDraft) => string): string {
    const draft = this.draft();
    return draft ? of(draft) : '';
  }
}
