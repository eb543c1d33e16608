import type { ChatRoom } from '~/models/chat-room';

/** A smart number of the account: pros or guests write and call there without learning the private one. */
export interface ProxyNumber {
  id: number;
  number_type: 'homekeeper' | 'guest';
  /** With the country code. */
  phone_number: string;
  /** The conversations held through it. Only in the list of numbers. */
  chat_rooms?: ChatRoom[];
}

/** "+15551234567" reads as "(555) 123-4567"; numbers of other countries stay as they are. */
export function formatSmartNumber(number: string): string {
  return number.replace(/^\+?1(\d{3})(\d{3})(\d{4})$/, '($1) $2-$3');
}

/** One for pros and one for guests: there is nothing left to buy. */
export const hasBothNumbers = (numbers: readonly ProxyNumber[]): boolean =>
  new Set(numbers.map(({ number_type }) => number_type)).size === 2;

/** Of one smart number: at once, and again every year. */
export const SMART_NUMBER_PRICE = '$30';
