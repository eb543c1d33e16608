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

/** The plain rule that holds until the rules of each country are loaded. */
export function looksLikePhone(digits: string, dialCode: string): boolean {
  if (dialCode === '1') return /^[2-9]\d{2}[2-9]\d{6}$/.test(digits);
  return digits.length >= 7 && digits.length <= 15;
}
