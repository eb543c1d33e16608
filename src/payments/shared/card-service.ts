import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { api } from '~/core/http/api';
import { ApiError, errorMessage, isRefusal } from '~/core/http/api-error';
import { HttpClientService } from '~/core/http/http-client-service';
import { Viewer } from '~/core/session/viewer';
import type { CustomerCharge } from '~/models/customer-charge';
import type { PaymentMethod } from '~/models/payment-method';
import { cardSaveCounter, THROTTLE_MESSAGES } from '../card-throttle';
import type { CardToken } from './card-field/card-token';
import { cardFor } from './card-for';
import { isCard, isOnFile } from './payment-methods';
import { PaymentMethodsProvider } from './payment-methods-provider';

export interface NewCard {
  /** The result of `CardFieldComponent.createToken`. */
  token: CardToken;
  primary_payment_method: boolean;
  /** The only bill that the card pays. Such a card doesn't join the account's cards. */
  invoice_id?: number;
  /** The group that gets the card. */
  account_team_id?: number | undefined;
}

/** Saves and charges the account's cards. */
@Injectable({ providedIn: 'root' })
export class CardService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly paymentMethods = inject(PaymentMethodsProvider);
  private readonly viewer = inject(Viewer);

  /**
   * Cards that may have been saved although the answer was lost. For a card's last digits, the map holds the ids of the
   * payment methods that the account had before.
   */
  private readonly unanswered = new Map<string, ReadonlySet<number>>();

  /**
   * Saves a card: only once, even if an answer was lost and the next press brings a new token. Fails without sending
   * if too many cards were tried on this device. `cardErrorMessage` gives the text of a failure.
   */
  async saveCard({ token, invoice_id, account_team_id, ...wish }: NewCard): Promise<PaymentMethod> {
    await this.paymentMethods.requireAccount();
    const primary_payment_method = wish.primary_payment_method && (await this.canBecomePrimary());
    const arrived = await this.findArrived(token);
    if (arrived) {
      if (primary_payment_method && !arrived.is_primary)
        await this.paymentMethods.makeCardPrimary(arrived.id);
      return arrived;
    }
    const { errorCode } = cardSaveCounter(localStorage);
    if (errorCode) throw new Error(THROTTLE_MESSAGES[errorCode]);
    const former = (await this.paymentMethods.getPaymentMethods()).map(({ id }) => id);
    try {
      return await this.http.post<PaymentMethod>('api/v1/customer/payment-methods', {
        type: 'card',
        stripe_card_token: token.id,
        primary_payment_method,
        ...(invoice_id && { invoice_id }),
        ...(account_team_id && { account_team_id }),
      });
    } catch (error) {
      if (!isRefusal(error)) this.unanswered.set(token.last4, new Set(former));
      throw error;
    } finally {
      // The back end may charge the new card for a debt.
      this.queries.invalidate(['payment-methods'], ...MONEY);
    }
  }

  /**
   * Saves the card that pays for a property from now on. It replaces the card of the property's group, if there is
   * one. Otherwise, or with `isPrimary`, it becomes the primary card.
   */
  async saveCardFor(addressId: number, token: CardToken, isPrimary = false): Promise<void> {
    const former = await this.paymentMethods.getPaymentMethods();
    const team = cardFor(former.filter(isCard), addressId)?.account_teams?.find(({ address_ids }) =>
      address_ids.includes(addressId),
    );
    const card = await this.saveCard({
      token,
      primary_payment_method: isPrimary || !team,
      account_team_id: team?.id,
    });
    if (!team) return;
    try {
      await this.paymentMethods.associatePaymentMethodWithTeam(team.id, card.id);
    } catch (error) {
      // Lets the next press find the saved card.
      this.unanswered.set(token.last4, new Set(former.map(({ id }) => id)));
      throw error;
    }
  }

  /** The primary card pays for everybody, so a group manager's card only becomes primary if no other is. */
  async canBecomePrimary(): Promise<boolean> {
    if (!this.viewer.isMember()) return true;
    return !(await this.paymentMethods.getPaymentMethods()).some(({ is_primary }) => is_primary);
  }

  /** Whether a payment method is on file. Screens use `query(() => provider.methods).data()?.some(isOnFile)`. */
  async hasValidCard(): Promise<boolean> {
    const hasCard = (await this.paymentMethods.getPaymentMethods()).some(isOnFile);
    localStorage.setItem('hasCard', String(hasCard));
    return hasCard;
  }

  async getCreditCards(): Promise<PaymentMethod[]> {
    return (await this.paymentMethods.getPaymentMethods()).filter(isCard);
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

  /** Pays a debt. The amount is in cents. */
  chargeCard(charge: { payment_method_id: number; amount: number }): Promise<CustomerCharge> {
    return this.paymentMethods.addCredit(charge.payment_method_id, charge.amount);
  }

  private async findArrived({ last4 }: CardToken): Promise<PaymentMethod | undefined> {
    const former = this.unanswered.get(last4);
    if (!former) return undefined;
    const methods = await this.paymentMethods.getPaymentMethods(true);
    this.unanswered.delete(last4);
    return methods.find(
      (method) => isCard(method) && method.metadata.last4 === last4 && !former.has(method.id),
    );
  }
}

/** Tells the person why a card could not be saved or charged. */
export function cardErrorMessage(error: unknown): string {
  return error instanceof ApiError && Number(error.code) === 402
    ? 'Your credit card was declined. Please double-check and try again.'
    : errorMessage(error);
}
