import cardValidator from 'card-validator';
import type { CardToken } from '../shared/card-field/card-token';

export interface TypedCard {
  number: string;
  expiry: string;
  cvc: string;
}

export interface CardProblem {
  field: keyof TypedCard;
  message: string;
  /** Whether more input may solve the problem. */
  isIncomplete: boolean;
}

/** The numbers that fail. All other valid numbers work. */
const OUTCOMES: Partial<Record<string, string>> = {
  '4000000000000002': 'declined',
  '4000000000000341': 'fails',
};

const MESSAGES = {
  number: { incomplete: 'Your card number is incomplete.', wrong: 'Your card number is invalid.' },
  expiry: {
    incomplete: "Your card's expiration date is incomplete.",
    wrong: "Your card's expiration date is invalid.",
  },
  cvc: {
    incomplete: "Your card's security code is incomplete.",
    wrong: "Your card's security code is invalid.",
  },
};

const digitsOf = (text: string) => text.replace(/\D/g, '');

/** The problems in the order of the fields. */
export function problemsOf({ number, expiry, cvc }: TypedCard): CardProblem[] {
  const digits = digitsOf(number);
  // Allows at most 16 digits, though some brands have more: a mistyped number would stay "incomplete" for ever.
  const checked = cardValidator.number(digits, { maxLength: 16 });
  const [month = '', year = ''] = expiry.split('/').map(digitsOf);
  const date = cardValidator.expirationDate({ month, year });
  const checks = [
    ['number', checked],
    ['expiry', { ...date, isPotentiallyValid: year.length < 2 && Number(month) <= 12 }],
    ['cvc', cardValidator.cvv(cvc, checked.card?.code.size ?? 3)],
  ] as const;
  return checks
    .filter(([, { isValid }]) => !isValid)
    .map(([field, { isPotentiallyValid: isIncomplete }]) => ({
      field,
      isIncomplete,
      message: MESSAGES[field][isIncomplete ? 'incomplete' : 'wrong'],
    }));
}

/** The mask for a number that begins like this, with its brand's gaps. */
export function numberMask(number: string): string {
  const gaps = cardValidator.number(digitsOf(number).slice(0, 4)).card?.gaps ?? [4, 8, 12];
  return Array.from({ length: 16 }, (_, place) => (gaps.includes(place) ? ' 0' : '0')).join('');
}

/** Makes a token for the local back end. Only the last four digits of the number are in it. */
export function localToken(number: string): CardToken {
  const digits = digitsOf(number);
  const brand = cardValidator.number(digits).card?.type ?? 'unknown';
  const last4 = digits.slice(-4);
  const random = crypto.getRandomValues(new Uint32Array(3)).join('-');
  return { id: `tok_${brand}_${last4}_${OUTCOMES[digits] ?? 'works'}_${random}`, brand, last4 };
}
