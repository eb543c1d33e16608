import type { ChatRoom } from '~/models/chat-room';

/** A smart number: pros or guests write and call there without learning the customer's own number. */
export interface ProxyNumber {
  id: number;
  number_type: 'homekeeper' | 'guest';
  /** With the country code. */
  phone_number: string;
  /** The conversations of this number. Set only in the list of numbers. */
  chat_rooms?: ChatRoom[];
}

/** "+15551234567" reads as "(555) 123-4567"; numbers of other countries stay as they are. */
export function formatSmartNumber(number: string): string {
  return number.replace(/^\+?1(\d{3})(\d{3})(\d{4})$/, '($1) $2-$3');
}

export const SMART_NUMBER_NAMES = {
  homekeeper: 'Pro Smart Number',
  guest: 'Guest Smart Number',
} satisfies Record<ProxyNumber['number_type'], string>;

/** An account can have one number for pros and one for guests at most. */
export function missingNumbers(numbers: readonly ProxyNumber[]): ProxyNumber['number_type'][] {
  return (['homekeeper', 'guest'] as const).filter(
    (type) => !numbers.some(({ number_type }) => number_type === type),
  );
}

export const hasBothNumbers = (numbers: readonly ProxyNumber[]): boolean => !missingNumbers(numbers).length;

/** Paid at once, and again every year. */
export const smartNumberPrice = (count = 1): string => `$${30 * count}`;
