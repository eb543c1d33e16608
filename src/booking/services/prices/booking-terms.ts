import { computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { keptPartnerOffer } from '~/auth/shared/partner-offer';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { Viewer } from '~/core/session/viewer';
import { isOnFile } from '~/payments/shared/payment-methods';
import { PaymentMethodsProvider } from '~/payments/shared/payment-methods-provider';
import { PlanSubscriptionService } from '~/payments/shared/plan-subscription-service';
import { AddressesService } from '~/properties/shared/addresses-service';
import { getBookingExperiment } from '../../shared/booking-experiment';
import { categoryKeyOf } from '../../shared/service-option';
import type { BookingType } from '../booking-types';
import { clockAt } from '../times/booking-days';
import { type PriceTerms, isPaidPlan } from './price-rules';
import { getSubscriptionType } from './subscription-type';

export const VESK_PLUS_KEY = 'vesk_plus_yearly_subscription_not_trial';

export interface BookingSubject {
  /** Null while no property is chosen. */
  addressId: number | null | undefined;
  bookingType?: BookingType;
  /** The booking of the job that the new work replaces. */
  movedBookingId?: number | undefined;
  /** Whether the person buys VESK+ with this booking: the page value of that name. */
  addsVeskPlus?: boolean;
}

/**
 * Reads what the price rules need to know about the account and the property. Make it where `inject()` works.
 *
 *     protected readonly terms = new BookingTerms(() => ({ addressId: this.addressId(), bookingType }));
 *
 *     @if (terms.prices(); as prices) { … } @else { <vesk-load-error [query]="terms.load" /> }
 */
export class BookingTerms {
  private readonly client = inject(ClientService);
  private readonly addresses = inject(AddressesService);
  private readonly plans = inject(PlanSubscriptionService);
  private readonly paymentMethods = inject(PaymentMethodsProvider);
  private readonly viewer = inject(Viewer);

  private readonly settings = query(() => this.client.settings);
  private readonly methods = query(() => this.paymentMethods.methods);
  private readonly subscriptions = query(() => this.plans.subscriptions);
  private readonly planTypes = query(() => (this.viewer.isMember() ? null : this.plans.subscriptionTypes));
  private readonly address = query(() => {
    const id = this.subject().addressId;
    return id ? this.addresses.detail(id) : null;
  });

  /** Doesn't wait for the plan types: without them, VESK+ just isn't offered. */
  readonly load = together(this.address, this.settings, this.methods, this.subscriptions);
  readonly property = this.address.data;
  readonly partner = keptPartnerOffer();
  readonly experiment = getBookingExperiment();
  /** Undefined until the ways to pay are known. */
  readonly hasCard = computed(() => this.methods.data()?.some(isOnFile));

  private readonly paidPlan = computed(() => {
    const key = this.subscriptions.data()?.find((one) => !one.is_activated_in_next_cycle)?.plan.key;
    return key && isPaidPlan(key) ? key : null;
  });
  /** VESK+, if the person can buy it: they are no subscriber yet, and may change the account's plan. */
  readonly veskPlus = computed(() =>
    this.paidPlan() ? undefined : this.planTypes.data()?.find(({ key }) => key === VESK_PLUS_KEY),
  );
  /** VESK+ if it is bought with this booking. Only then, the page shows its line, with "remove". */
  readonly added = computed(() => (this.subject().addsVeskPlus ? this.veskPlus() : undefined));

  /** Undefined until everything is known, because a shown price must not change. */
  readonly prices = computed((): PriceTerms | undefined => {
    const [property, settings, hasCard] = [this.property(), this.settings.data(), this.hasCard()];
    if (!property || !settings || hasCard === undefined || !this.subscriptions.data()) return undefined;
    if (this.subject().addsVeskPlus && this.planTypes.pending()) return undefined;
    const plan = this.paidPlan() ?? this.added()?.key;
    return {
      bookingType: this.subject().bookingType ?? 'add_job',
      experiment: this.experiment,
      subscription: plan ? getSubscriptionType(plan) : null,
      partnerDiscount: this.partner?.discount ?? null,
      hasCard,
      chargeType: settings.billing?.charge.type ?? 'before_cleaning',
      hasPlan: Boolean(property.plan ?? property.plans?.length),
    };
  });

  constructor(private readonly subject: () => BookingSubject) {}

  /**
   * Whether this work stands in for a job whose pro has dropped out, and so costs no more today: it moves that job, or
   * is of the same kind as a lost job of today.
   */
  isSubstitute(service: { key: string } | undefined): boolean {
    const { lost_jobs: lost = [], timezone } = this.property() ?? {};
    return lost.some(
      ({ booking_id, date, service_type_key }) =>
        booking_id === this.subject().movedBookingId ||
        (date === clockAt(timezone).today &&
          categoryKeyOf(service_type_key) === categoryKeyOf(service?.key ?? '')),
    );
  }
}
