import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { api } from '~/core/http/api';
import { ApiError, errorMessage } from '~/core/http/api-error';
import { HttpClientService } from '~/core/http/http-client-service';
import type { PaymentMethod } from '~/models/payment-method';
import { cardSaveCounter, THROTTLE_MESSAGES } from './card-throttle';
import { isCard, isOnFile } from './payment-methods';
import { PaymentMethodsProvider } from './payment-methods-provider';

export interface NewCard {
  /** The `id` of what `CardFieldComponent.createToken` gives. */
  stripe_card_token: string;
  primary_payment_method: boolean;
}

/** The account's cards. */
@Injectable({ providedIn: 'root' })
export class CardService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly paymentMethods = inject(PaymentMethodsProvider);

  /** Fails unsent when too many cards were tried on this device. `cardErrorMessage` words a failure. */
  async saveCard(card: NewCard): Promise<PaymentMethod> {
    const { errorCode } = cardSaveCounter(localStorage);
    if (errorCode) throw new Error(THROTTLE_MESSAGES[errorCode]);
    const saved = await this.http.post<PaymentMethod>('api/v1/customer/payment-methods', {
      type: 'card',
      ...card,
    });
    // The back end may pay what is owed from a new card.
    this.queries.invalidate(['payment-methods'], ...MONEY);
    return saved;
  }

  /** Whether a payment method is on file. To show it: `query(() => provider.methods).data()?.some(isOnFile)`. */
  async hasValidCard(): Promise<boolean> {
    const hasCard = (await this.paymentMethods.getPaymentMethods()).some(isOnFile);
    localStorage.setItem('hasCard', String(hasCard));
    return hasCard;
  }

  async getCreditCards(): Promise<PaymentMethod[]> {
    return (await this.paymentMethods.getPaymentMethods()).filter(isCard);
  }

  /** Read afresh: whether a card has arrived whose answer was lost. */
  async findPrimaryCard(last4: string): Promise<PaymentMethod | undefined> {
    const methods = await this.queries.fetch(this.paymentMethods.methods, 0);
    return methods.find((method) => isCard(method) && method.is_primary && method.metadata.last4 === last4);
  }

  creditCardsForTeams(teamIds: readonly number[]): QuerySource<PaymentMethod[]> {
    return {
      key: ['payment-methods', 'teams', teamIds.join()],
      fetch: async () => {
        const path = api`api/v1/customer/payment-methods?${{ 'filters[account_team_ids]': teamIds }}`;
        return (await this.http.get<PaymentMethod[]>(path)).filter(isCard);
      },
    };
  }

  /** Pays an owed balance; the amount is in cents. */
  chargeCard({ payment_method_id, amount }: { payment_method_id: number; amount: number }): Promise<void> {
    return this.paymentMethods.addCredit(payment_method_id, amount);
  }
}

/** Why a card could not be saved or charged, for the person at the screen. */
export function cardErrorMessage(error: unknown): string {
  return error instanceof ApiError && Number(error.code) === 402
    ? 'Your credit card was declined. Please double-check and try again.'
    : errorMessage(error);
}
