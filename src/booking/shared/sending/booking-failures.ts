import { ApiError, errorMessage } from '~/core/http/api-error';

export const NO_CARD = 'Please enter your card.';
export const ADD_CARD = 'Please add a card.';
export const DECLINED = 'Your card was declined. Please update your card';
export const DECLINED_AGAIN = 'Your card was declined again. Please try another card.';

/** Whether a request failed because there is no card, or the one on file was declined. */
export function isDeclined(error: unknown): boolean {
  return error instanceof ApiError && (error.status === 402 || Number(error.code) === 402);
}

/** Whether a request failed because there has never been a card. Bank accounts can't pay for bookings. */
export function lacksCard(error: unknown): boolean {
  // Not translated: the back end's own words.
  return errorMessage(error).includes('Please add a credit card');
}

/** Whether a request failed because the pro asks for more than the property's price. */
export function isRateRaised(error: unknown): boolean {
  // Not translated: the back end's own words.
  const message = 'Rates are not up to date, please try again in some seconds';
  return errorMessage(error).includes(message);
}
