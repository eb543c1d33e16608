import { Injectable, inject } from '@angular/core';
import { AccountMirror } from '~/account/shared/account-mirror';
import { EventsService } from '~/core/events/events-service';

const PRE_BOOKING = 'preBooking';

/** The pro by whose link a person signs up. */
export interface LinkedPro {
  hkId: number;
  proName: string;
  proTeamName: string;
}

/** What the device remembers of a sign-up from its first page to its last. */
@Injectable({ providedIn: 'root' })
export class SignUpState {
  private readonly mirror = inject(AccountMirror);
  private readonly events = inject(EventsService);
  private isCreatingGuest = false;

  /** Keeps the pro who sent the link, for the first property and the booking pages. */
  keepPro(pro: LinkedPro): void {
    for (const [key, value] of Object.entries(pro)) localStorage.setItem(key, String(value));
  }

  getPro(): LinkedPro | undefined {
    const [hkId, kept] = [this.getProId(), (key: string) => localStorage.getItem(key) ?? ''];
    return hkId ? { hkId, proName: kept('proName'), proTeamName: kept('proTeamName') } : undefined;
  }

  getProId(): number | undefined {
    return Number(localStorage.getItem('hkId')) || undefined;
  }

  /** Notes by which way a person came, for the pages that greet them. */
  keepOrigin(flag: string): void {
    localStorage.setItem(flag, 'true');
  }

  /** Whether the person came this way. Returns true only once. */
  takeOrigin(flag: string): boolean {
    const isSet = localStorage.getItem(flag) === 'true';
    localStorage.removeItem(flag);
    return isSet;
  }

  /** Returns the flow's account type, and keeps it for a visitor's prices and frequencies. */
  getAccountTypeOfFlow(flow: string): (typeof ACCOUNTS)[keyof typeof ACCOUNTS] {
    const account = ACCOUNTS[getAccountType(flow)];
    this.mirror.setAccountTypeStorage(account.accountType);
    this.events.publish('updateBackground');
    return account;
  }

  /** Notes that the person has begun a booking before signing up. */
  createPreBooking(): void {
    localStorage.setItem(PRE_BOOKING, 'true');
  }

  removePreBooking(): void {
    localStorage.removeItem(PRE_BOOKING);
  }

  getPreBooking(): boolean {
    return localStorage.getItem(PRE_BOOKING) === 'true';
  }

  isPreBooking(pageName: string): boolean {
    return this.getPreBooking() || pageName === 'SignUpPage';
  }

  getGuestViewType(): string | null {
    return localStorage.getItem('guest_view_type');
  }

  hasSelectedGuestType(): boolean {
    return !!this.getGuestViewType();
  }

  startGuestCreation(): void {
    this.isCreatingGuest = true;
  }

  completeGuestCreation(): void {
    this.isCreatingGuest = false;
  }

  isGuestCreationPending(): boolean {
    return this.isCreatingGuest;
  }
}

const ACCOUNTS = {
  airbnb: { titleHeader: 'AirBnB / Rental Cleanings', accountType: 'rental' },
  regular: { titleHeader: 'Sign Up', accountType: 'regular' },
  company: { titleHeader: 'Sign Up', accountType: 'company' },
} as const;

export function getAccountType(flow: string): keyof typeof ACCOUNTS {
  return flow === 'airbnb' || flow === 'company' ? flow : 'regular';
}
