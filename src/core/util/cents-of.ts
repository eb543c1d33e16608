/**
 * The cents of an amount in dollars, masked or not: "$1,234.50" gives 123450, and 45.5 gives 4550. Null for an empty
 * field or any other text.
 */
export function centsOf(value: string | number | null | undefined): number | null {
  const dollars = Number.parseFloat(String(value ?? '').replace(/[\p{Sc},\s]/gu, ''));
  return Number.isFinite(dollars) ? Math.round(dollars * 100) : null;
}
