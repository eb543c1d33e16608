import { Injectable, inject } from '@angular/core';
import { addressQueryKeys } from '../data/address-query-keys';
import { QueryClient } from '../data/query-client';
import { environment } from '../environment/environment';
import { VeskStorage } from '../storage/vesk-storage';
import { bingTag, facebookPixel, googleTag } from './advertising-tags';
import { PosthogService } from './posthog-service';
import { sha256Hex } from './sha256-hex';

export interface SignupConversion {
  customerId: number;
  firstName: string;
  lastName: string;
  email: string;
  accountType: string;
}

interface Property {
  zip?: string | null;
  city?: string | null;
  add_state?: string | null;
  country_code?: string | null;
}

/** Tells the advertising services what their advertisements led to. Callers need not wait, and see no failures. */
@Injectable({ providedIn: 'root' })
export class AnalyticsService {
  private readonly posthog = inject(PosthogService);
  private readonly queries = inject(QueryClient);
  private readonly storage = inject(VeskStorage);

  /** Called once, when the first page opens. */
  trackPageLoad(): void {
    facebookPixel('track', 'PageView');
  }

  trackFirstPurchase(): void {
    bingTag('event', 'first_purchase', {
      event_category: 'first_purchase',
      event_label: 'first_purchase',
      event_value: '1',
    });
    this.trackGoogleConversion('first_purchase', environment.google_first_purchase_label, {
      transaction_id: '',
    });
  }

  /** Sends the customer's contact data along, so that the services can match the checkout to a person. */
  async trackInitiateCheckout(): Promise<void> {
    if (!environment.production) return;
    try {
      const contact = await this.getContact();
      const { email, first_name, last_name, phone, postal_code, city, state, country } = contact;

      const address = withValues({ first_name, last_name, postal_code, city, region: state, country });
      const user = withValues({
        email,
        phone_number: phone,
        address: hasValues(address) ? address : undefined,
      });
      this.trackGoogleConversion(
        'initiate_checkout',
        environment.google_checkout_label,
        hasValues(user) ? { user_data: user } : {},
      );

      const hashed = await hashValues({
        em: email,
        fn: first_name,
        ln: last_name,
        ph: phone,
        zp: postal_code,
        ct: city,
        st: state,
      });
      facebookPixel('track', 'InitiateCheckout', withValues({ ...hashed, country }));

      this.posthog.capture('initiate_checkout', withValues(contact));
    } catch (error) {
      console.error('Analytics trackInitiateCheckout error:', error);
    }
  }

  /** Reports to the affiliate tracker, on pages that load the tracker. */
  trackUpfluenceSignup({ customerId, firstName, lastName, email, accountType }: SignupConversion): void {
    const { upfluence } = window as { upfluence?: { push: (...command: unknown[]) => void } };
    upfluence?.push('order', {
      order_id: customerId,
      order_name: `#SIGNUP-${customerId}`,
      amount: 0,
      currency: 'USD',
      items: [{ name: `${accountType} account signup`, amount: 0, currency: 'USD' }],
      customer: { customer_id: customerId, first_name: firstName, last_name: lastName, email },
    });
  }

  private trackGoogleConversion(pagePath: string, label: string, parameters: object): void {
    const id = environment.google_analytics_id;
    googleTag('js', new Date());
    googleTag('config', id, { page_path: pagePath });
    googleTag('event', 'conversion', { send_to: `${id}/${label}`, ...parameters });
  }

  private async getContact() {
    const [property] = this.queries.get<Property[]>(addressQueryKeys.list()) ?? [];
    return {
      email: plain(localStorage.getItem('customer_email')),
      first_name: plain(localStorage.getItem('firstName')),
      last_name: plain(localStorage.getItem('lastName')),
      phone: (await this.storage.retrieve<string>('phoneNumber')) ?? undefined,
      postal_code: property?.zip ?? undefined,
      city: plain(property?.city),
      state: plain(property?.add_state),
      country: plain(property?.country_code),
    };
  }
}

function plain(text: string | null | undefined): string | undefined {
  return text?.trim().toLowerCase();
}

function withValues<T extends object>(record: T): Partial<T> {
  return Object.fromEntries(Object.entries(record).filter(([, value]) => value)) as Partial<T>;
}

function hasValues(record: object): boolean {
  return Object.keys(record).length > 0;
}

async function hashValues(record: Record<string, string | undefined>): Promise<Record<string, string>> {
  const entries = Object.entries(withValues(record)) as [string, string][];
  return Object.fromEntries(
    await Promise.all(
      entries.map(async ([key, value]) => [key, await sha256Hex(value.toLowerCase())] as const),
    ),
  );
}
