/**
 * The cents of a masked amount as text: "$1,234.50" gives "123450". A form can be sent before the mask has
 * completed the decimals, so "$12" and "$12.5" count as dollars too; bare digits are cents already.
 */
export function removeCurrencyMask(text: string | null | undefined): string | null {
  if (!text) return null;
  const amount = text.replace(/[$,]/g, '');
  if (!text.includes('$') || !/\d/.test(amount)) return amount.replaceAll('.', '');
  const [dollars = '', cents = ''] = amount.split('.');
  return dollars + cents.padEnd(2, '0');
}
