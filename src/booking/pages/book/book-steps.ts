import { Injectable, computed, effect, inject, signal, untracked } from '@angular/core';
import { AnalyticsService } from '~/core/analytics/analytics-service';
import { errorMessage } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';
import { BookingEvents } from '../../services/booking-events';
import { BookChoices } from './book-choices';
import { BookOrder } from './book-order';
import { Step } from './book-page-params';
import { BookTimes } from './book-times';

type StepEvent = 'booking_view_entered' | 'booking_date_time_reached' | 'booking_confirm_reached';

/** The open step of the book page, and the ways to another. No step opens while an earlier one is incomplete. */
@Injectable()
export class BookSteps {
  private readonly choices = inject(BookChoices);
  private readonly times = inject(BookTimes);
  private readonly order = inject(BookOrder);
  private readonly events = inject(BookingEvents);
  private readonly analytics = inject(AnalyticsService);
  private readonly util = inject(UtilService);

  private readonly told = new Set<StepEvent>();
  /** Whether "Continue" waits for the details of the chosen work. */
  readonly isWaiting = signal(false);

  readonly all = computed(() =>
    Object.values(Step).filter((step) => step !== Step.service || this.choices.showNonCleaningServices()),
  );
  /** The step with which the page opens. */
  private readonly first = computed((): Step => {
    const { showNonCleaningServices, isReschedule } = this.choices;
    return showNonCleaningServices() && !isReschedule() ? Step.service : Step.details;
  });
  private readonly wanted = computed((): Step => this.choices.values().step ?? this.first());
  /** A step counts as complete while its data are loading. */
  private readonly firstIncomplete = computed(
    () => this.all().find((step) => !this.isValid(step) && !this.isLoading(step)) ?? Step.confirm,
  );
  readonly current = computed(() =>
    this.order.isFixed() ? Step.confirm : (Math.min(this.wanted(), this.firstIncomplete()) as Step),
  );
  private readonly highest = computed(() => Math.max(this.choices.values().highestStep ?? 0, this.current()));
  /** Goes back one step. Null if "back" leaves the page. */
  readonly innerBack = computed(() =>
    this.current() > this.first() && !this.order.isFixed() ? () => this.goBack() : null,
  );
  readonly canContinue = computed(() => this.isValid(this.current()));

  constructor() {
    // If the page had to return to an earlier step, it stays there even when that step is complete again.
    effect(() => {
      const step = this.current();
      if (this.choices.isStarted() && step < (this.choices.values().step ?? 0))
        untracked(() => this.choices.keep({ step }));
    });
    effect(() => {
      if (this.hasNothingToAsk()) untracked(() => void this.goNext());
    });
    const arrival = effect(() => {
      if (!this.choices.isStarted() || this.choices.terms.load.pending()) return;
      untracked(() => {
        this.tell('booking_view_entered');
        if (!this.choices.isReschedule()) void this.analytics.trackInitiateCheckout();
      });
      arrival.destroy();
    });
  }

  isLocked(step: Step): boolean {
    if (this.order.isFixed()) return step !== Step.confirm;
    return step > Math.min(this.highest(), this.firstIncomplete());
  }

  goToStep(step: Step): void {
    if (step !== this.current() && !this.isLocked(step)) this.open(step);
  }

  goBack(): void {
    const step = this.all().findLast((one) => one < this.current());
    if (step) this.goToStep(step);
  }

  async goNext(): Promise<void> {
    const from = this.current();
    const next = this.all().find((one) => one > from);
    if (!next || !this.isValid(from)) return;
    if (from === Step.service && !(await this.hasLoadedServices())) return;
    if (next === Step.time) this.times.begin();
    this.open(next);
    if (next === Step.time) this.tell('booking_date_time_reached');
    if (next === Step.confirm) this.tell('booking_confirm_reached');
  }

  private open(step: Step): void {
    const id = this.choices.property()?.id;
    const highestStep = Math.max(this.highest(), step) as Step;
    // Also saves the property: the booking keeps it, even if another becomes the current one.
    this.choices.keep({ step, highestStep, ...(id && { address: { id } }) });
    this.order.error.set('');
    if (step === Step.time) this.times.refreshIfOutdated();
  }

  private isValid(step: Step): boolean {
    switch (step) {
      case Step.location:
        return !!this.choices.property();
      case Step.service:
        return !!this.choices.subcategory();
      case Step.details:
        return this.choices.areDetailsValid();
      case Step.time:
        return this.times.isValid();
      case Step.confirm:
        return false;
    }
  }

  private isLoading(step: Step): boolean {
    if (step === Step.details) return this.choices.awaitsDetails();
    return step === Step.time && (this.choices.awaitsDetails() || this.times.isLoading());
  }

  /** Whether the details are skipped at first: there is one cleaning, and no frequency to choose. */
  private hasNothingToAsk(): boolean {
    const { isStarted, showNonCleaningServices, isHouseCleaning, services, hidesFrequency } = this.choices;
    const isOnly = isHouseCleaning() && services().length === 1;
    const isGiven = !showNonCleaningServices() && isOnly && hidesFrequency();
    return (
      isStarted() &&
      isGiven &&
      this.highest() === Step.details &&
      this.current() === Step.details &&
      this.canContinue()
    );
  }

  /** Loads the services. False if this fails, or the person has since chosen other work. */
  private async hasLoadedServices(): Promise<boolean> {
    const type = this.choices.serviceType();
    const isStillWanted = () =>
      this.choices.serviceType()?.key === type?.key && this.current() === Step.service;
    if (!type?.id) {
      this.util.showError('This service is not yet available. Please choose another.');
      return false;
    }
    this.isWaiting.set(true);
    try {
      await this.choices.loadServices();
      return isStillWanted();
    } catch (error) {
      if (isStillWanted()) this.util.showError(errorMessage(error));
      return false;
    } finally {
      this.isWaiting.set(false);
    }
  }

  private tell(event: StepEvent): void {
    if (this.told.has(event)) return;
    this.told.add(event);
    this.events.capture(event, this.choices.bookingType(), {
      variant: this.choices.pageVariant(),
      has_credit_card: this.order.checkout.needsCard() === false,
    });
  }
}
