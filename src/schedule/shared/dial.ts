/** The "tel:" address of a number: its digits, perhaps after a "+". Null without a digit. */
export function telAddress(phone: string | null | undefined): string | null {
  const digits = phone?.replace(/\D/g, '');
  return digits ? `tel:${phone?.trimStart().startsWith('+') ? '+' : ''}${digits}` : null;
}

/** Opens the number in the device's phone. Returns false if there is no number. */
export function dial(phone: string | null | undefined): boolean {
  const address = telAddress(phone);
  if (address) location.assign(address);
  return address !== null;
}
