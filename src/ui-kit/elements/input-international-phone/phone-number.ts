export function digitsOf(text: string): string {
  return text.replace(/\D/g, '');
}

/**
 * The digits without the dial code. If a number has no "+", only the 11 digits of a North American number contain a
 * dial code. A number with another country's dial code stays whole.
 */
export function nationalDigits(number: string, dialCode: string): string {
  const digits = digitsOf(number);
  const plus = number.trim().startsWith('+') ? '+' : '';
  const hasDialCode = plus || (dialCode === '1' && digits.length === 11);
  return hasDialCode && digits.startsWith(dialCode) ? digits.slice(dialCode.length) : plus + digits;
}

/**
 * By dial code, the 8 that people dial first only inside the country. The length matters: a number may begin with 8.
 */
const LEADING_8: Readonly<Record<string, RegExp>> = {
  '7': /^8(?=\d{10}$)/,
  '370': /^8(?=\d{8}$)/,
  '375': /^80?(?=[1-9]\d{8}$)/,
  '993': /^8(?=\d{8}$)/,
};

/**
 * The number in international form, as well as it can be told before each country's rules are loaded. Leaves out what
 * is dialled only inside the country: a 0, a longer prefix that begins with 0, or an 8.
 */
export function roughNumber(digits: string, dialCode: string, nationalPrefix?: string | null): string {
  const zero = nationalPrefix?.startsWith('0') && digits.startsWith(nationalPrefix) ? nationalPrefix : '';
  const dialled = LEADING_8[dialCode]?.exec(digits)?.[0] ?? zero;
  return `+${dialCode}${digits.slice(dialled.length)}`;
}

/**
 * Judges a number by its length: in North America always, elsewhere until each country's rules are loaded. No North
 * American area code begins with 0 or 1. So if a person types the country's 1 first and the last digit finds no room,
 * the wrong number is not saved.
 */
export function looksLikePhone(digits: string, dialCode: string): boolean {
  return dialCode === '1' ? /^[2-9]\d{9}$/.test(digits) : digits.length >= 7 && digits.length <= 15;
}
