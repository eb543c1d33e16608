export function digitsOf(text: string): string {
  return text.replace(/\D/g, '');
}

/** The number without its country's dial code; a number without "+" has none. */
export function nationalDigits(number: string, dialCode: string): string {
  const digits = digitsOf(number);
  return number.trim().startsWith('+') && digits.startsWith(dialCode)
    ? digits.slice(dialCode.length)
    : digits;
}

/** By its length alone, as long as the rules of each country are not loaded. They are as lenient. */
export function looksLikePhone(digits: string, dialCode: string): boolean {
  return dialCode === '1' ? digits.length === 10 : digits.length >= 7 && digits.length <= 15;
}
