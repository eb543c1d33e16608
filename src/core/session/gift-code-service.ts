import { Injectable, computed, inject, signal } from '@angular/core';
import { QueryClient } from '../data/query-client';
import { MONEY } from '../data/query-keys';
import { HttpClientService } from '../http/http-client-service';
import { readCookie, writeCookie } from './cookies';

/** The key in local storage. A sign-in leaves it there. */
export const APPLIED_GIFT_CODE = 'appliedGiftCode';
/** The cookie with the code of a sign-up link. */
const LINK_COOKIE = 'giftCodeParam';

/** The gift code with which a person has come. Redeeming it adds its credit to the account. */
@Injectable({ providedIn: 'root' })
export class GiftCodeService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly former = storedCode();
  private readonly code = signal(this.former);

  /**
   * A code from an earlier visit, of which the banner reminds the person. Undefined for a code that has only just been
   * applied, since the person is told so at once.
   */
  readonly waiting = computed(() => (this.code() === this.former ? this.code() : undefined));

  /** The code with which the checkout begins. Reads a signal, so that a removal is noticed. */
  readonly cameWith = (): string | undefined => {
    const code = this.code();
    return readCookie(LINK_COOKIE) || code;
  };

  /** Keeps a code, in place of an earlier one. */
  apply(code: string): void {
    localStorage.setItem(APPLIED_GIFT_CODE, JSON.stringify({ code, appliedAt: Date.now() }));
    this.code.set(code);
  }

  /** Forgets the code once it is used, or if the person does not want it. */
  remove(): void {
    localStorage.removeItem(APPLIED_GIFT_CODE);
    writeCookie(LINK_COOKIE, '', new Date(0));
    this.code.set(undefined);
  }

  /** Adds the credit of a gift code to the account. */
  async saveGiftCard(body: { gift_code: string }): Promise<void> {
    await this.http.post('api/v1/customer/billing/gift/redeem', body);
    this.queries.invalidate(...MONEY);
  }
}

function storedCode(): string | undefined {
  try {
    return (JSON.parse(localStorage.getItem(APPLIED_GIFT_CODE) ?? 'null') as { code?: string } | null)?.code;
  } catch {
    return undefined;
  }
}
