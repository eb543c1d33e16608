/** The "tel:" address of a number: its digits, after a leading "+". Null where there is nothing to dial. */
export function telAddress(phone: string | null | undefined): string | null {
  const digits = phone?.replace(/\D/g, '');
  return digits ? `tel:${phone?.trimStart().startsWith('+') ? '+' : ''}${digits}` : null;
}

/** Hands the number to the device's dialler. False when there is none to dial. */
export function dial(phone: string | null | undefined): boolean {
  const address = telAddress(phone);
  if (address) location.assign(address);
  return address !== null;
}
