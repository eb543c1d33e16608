export function digitsOf(text: string): string {
  return text.replace(/\D/g, '');
}

/**
 * The number without its country's dial code. Without "+" only the 11 digits of a North American number have one. With
 * the dial code of another country it stays whole.
 */
export function nationalDigits(number: string, dialCode: string): string {
  const digits = digitsOf(number);
  const plus = number.trim().startsWith('+') ? '+' : '';
  const hasDialCode = plus || (dialCode === '1' && digits.length === 11);
  return hasDialCode && digits.startsWith(dialCode) ? digits.slice(dialCode.length) : plus + digits;
}

/** The 8 that is dialled inside these countries only, by dial code. By its length: a number may begin with an 8 itself. */
const LEADING_8: Readonly<Record<string, RegExp>> = {
  '7': /^8(?=\d{10}$)/,
  '370': /^8(?=\d{8}$)/,
  '375': /^80?(?=[1-9]\d{8}$)/,
  '993': /^8(?=\d{8}$)/,
};

/**
 * In international form, as well as it can be told while the rules of each country are not loaded: without the 0, or
 * what else begins with it, that is dialled inside the country only.
 */
export function roughNumber(digits: string, dialCode: string, nationalPrefix?: string | null): string {
  const zero = nationalPrefix?.startsWith('0') && digits.startsWith(nationalPrefix) ? nationalPrefix : '';
  const dialled = LEADING_8[dialCode]?.exec(digits)?.[0] ?? zero;
  return `+${dialCode}${digits.slice(dialled.length)}`;
}

/**
 * By its length alone, as long as the rules of each country are not loaded. In North America no area code begins with
 * 0 or 1: who types the 1 of the country first has no room for the last digit, and would save another number.
 */
export function looksLikePhone(digits: string, dialCode: string): boolean {
  return dialCode === '1' ? /^[2-9]\d{9}$/.test(digits) : digits.length >= 7 && digits.length <= 15;
}
