import { randomUUID } from 'node:crypto';
import { saveCard } from '../money/methods.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';

/** A token like those of the card field. If a card "fails", all its charges are declined. */
export const cardToken = (
  last4 = '4242',
  outcome: 'works' | 'declined' | 'fails' = 'works',
  brand = 'visa',
) => `tok_${brand}_${last4}_${outcome}_${randomUUID()}`;

/** Every sample that pays needs these cards. The realtor has none. */
export const sampleCards = new Sample(({ store, need }) => {
  const { rental, regular, company, employer, newHost } = need(sampleAccounts);
  return {
    rental: saveCard(store, rental.account_id, cardToken()),
    rentalSecond: saveCard(store, rental.account_id, cardToken('4444', 'works', 'mastercard')),
    regular: saveCard(store, regular.account_id, cardToken()),
    company: saveCard(store, company.account_id, cardToken('0005', 'works', 'american-express')),
    employer: saveCard(store, employer.account_id, cardToken()),
    newHost: saveCard(store, newHost.account_id, cardToken()),
  };
});
