import { computed, effect, inject, untracked } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { AnalyticsService } from '~/core/analytics/analytics-service';
import { query } from '~/core/data/query';
import { AccountMetadata } from '~/core/session/account-metadata';
import { AuthState } from '~/core/session/auth-state';
import { VeskStorage } from '~/core/storage/vesk-storage';
import type { Address } from '~/models/address';
import { BookingEvents } from '../../services/booking-events';
import { choiceValue } from '../../services/pro-choice';
import type { BookJobChoices } from './book-job-choices';

const CART = 'cartMetadata';
const QUIET_MS = 1000;

/** Tells analytics how far the person got, and keeps the cart of a first booking. Make it where `inject()` works. */
export class BookJobReports {
  private readonly client = inject(ClientService);
  private readonly analytics = inject(AnalyticsService);
  private readonly events = inject(BookingEvents);
  private readonly authState = inject(AuthState);
  private readonly metadata = inject(AccountMetadata);
  private readonly storage = inject(VeskStorage);

  private readonly me = query(() => this.client.me);
  private readonly account = computed(() => this.me.data()?.customer_account);
  private readonly form = computed(
    () => {
      const { pro, service, frequency, times } = this.choices;
      const [choice, time] = [pro(), times.isComplete() ? times.chosen()[0] : undefined];
      return {
        proOption: choice ? choiceValue(choice) : null,
        pros: time?.pros ?? null,
        service: service()?.key ?? null,
        frequency: frequency(),
        time: time?.value ?? null,
        privateDate: times.privateDay() ?? null,
        serviceCategories: null,
      };
    },
    { equal: (a, b) => JSON.stringify(a) === JSON.stringify(b) },
  );

  constructor(
    private readonly choices: BookJobChoices,
    isLoaded: () => boolean,
  ) {
    once(isLoaded, () => this.capture('booking_view_entered'));
    once(choices.times.hasDays, () => this.capture('booking_date_time_reached'));
    once(
      () => isLoaded() && !!this.account()?.first_booking,
      () => {
        const isHome = this.account()?.account_type !== 'rental' && !this.authState.isGuest();
        if (isHome) void this.analytics.trackInitiateCheckout();
      },
    );

    let known: object | undefined;
    effect((onCleanup) => {
      if (!isLoaded()) return;
      const form = this.form();
      if (form === (known ??= form)) return;
      const timer = setTimeout(() => void this.saveCart(form).catch(() => undefined), QUIET_MS);
      onCleanup(() => clearTimeout(timer));
    });
  }

  private capture(event: 'booking_view_entered' | 'booking_date_time_reached'): void {
    const { values, terms } = this.choices;
    this.events.capture(event, values().bookingType ?? 'add_job', { has_credit_card: !!terms.hasCard() });
  }

  private async saveCart(bookingForm: object): Promise<void> {
    const property = this.choices.terms.property();
    if (!property || !this.account()?.first_booking) return;
    const cart = {
      ...(await this.storage.retrieve<object>(CART)),
      bookingForm,
      addressName: fullName(property),
    };
    await this.storage.save(CART, cart);
    await this.metadata.addMetadata(CART, JSON.stringify(cart));
  }
}

function once(condition: () => boolean, act: () => void): void {
  const watch = effect(() => {
    if (!condition()) return;
    untracked(act);
    watch.destroy();
  });
}

function fullName({ address_name, address1, address2, zip, add_state }: Address): string {
  const street = [address1, address2].filter(Boolean).join(' ');
  return address_name || [street, zip, add_state].filter(Boolean).join(', ');
}
