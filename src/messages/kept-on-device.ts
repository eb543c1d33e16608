import { Injectable, inject } from '@angular/core';
import { VeskStorage } from '~/core/storage/vesk-storage';
import type { SmsForwardingText } from '~/users/shared/sms-forwarding-text';
import { TeamService } from '~/users/shared/team-service';
import type { ProxyNumber } from './shared/proxy-number';

const FORWARDING = 'cachedSmsForwardingText';
const WAITLIST = 'enableAI';

/** What the pages for messages remember on this device: the last header, and whether the person is on the waitlist. */
@Injectable({ providedIn: 'root' })
export class KeptOnDevice {
  private readonly storage = inject(VeskStorage);
  private readonly teams = inject(TeamService);

  /** The number as it is shown, or empty. */
  number(type: ProxyNumber['number_type']): string {
    return localStorage.getItem(type === 'guest' ? 'cachedGuestNumber' : 'cachedProNumber') ?? '';
  }

  smsForwardingText(): SmsForwardingText | null {
    try {
      return JSON.parse(localStorage.getItem(FORWARDING) ?? 'null') as SmsForwardingText | null;
    } catch {
      return null;
    }
  }

  /** After a failure, the text of last time stays. */
  async renewSmsForwardingText(): Promise<SmsForwardingText | null> {
    try {
      const text = (await this.teams.getSMSForwardingText('messages')) ?? null;
      localStorage.setItem(FORWARDING, JSON.stringify(text));
      return text;
    } catch {
      return this.smsForwardingText();
    }
  }

  async isOnWaitlist(): Promise<boolean> {
    return (await this.storage.retrieve<boolean>(WAITLIST)) ?? false;
  }

  setOnWaitlist(isOnIt: boolean): Promise<void> {
    return this.storage.save(WAITLIST, isOnIt);
  }
}
