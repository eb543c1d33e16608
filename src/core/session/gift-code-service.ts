import { Injectable, computed, inject, signal } from '@angular/core';
import { QueryClient } from '../data/query-client';
import { MONEY } from '../data/query-keys';
import { HttpClientService } from '../http/http-client-service';
import { readCookie, writeCookie } from './cookies';

/** In local storage; stays when somebody signs in. */
export const APPLIED_GIFT_CODE = 'appliedGiftCode';
/** Holds the code of a sign-up link. */
const LINK_COOKIE = 'giftCodeParam';

/** The gift code that somebody came with, and what it is worth to the account. */
@Injectable({ providedIn: 'root' })
export class GiftCodeService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly former = storedCode();
  private readonly code = signal(this.former);

  /** Has waited for the checkout since an earlier visit. Whoever came with one just now was told so. */
  readonly waiting = computed(() => (this.code() === this.former ? this.code() : undefined));

  /** What the checkout begins with. A signal, so that the removal is seen. */
  readonly cameWith = (): string | undefined => {
    const code = this.code();
    return readCookie(LINK_COOKIE) || code;
  };

  /** In place of an earlier one. */
  apply(code: string): void {
    localStorage.setItem(APPLIED_GIFT_CODE, JSON.stringify({ code, appliedAt: Date.now() }));
    this.code.set(code);
  }

  /** Once it is used, or when the person does not want it. */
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
