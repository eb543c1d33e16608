import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';

const WHOLE = new Intl.NumberFormat('en-US', { maximumFractionDigits: 0 });
const WITH_CENTS = new Intl.NumberFormat('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** Cents as dollars, with decimals only when there are cents: 123456 gives "$1,234.56", -200 gives "-$2". */
export function formatCents(cents: number | null | undefined): string {
  const amount = Math.abs(cents ?? 0);
  const dollars = (amount % 100 === 0 ? WHOLE : WITH_CENTS).format(amount / 100);
  return (cents ?? 0) < 0 ? `-$${dollars}` : `$${dollars}`;
}

/** `formatCents` for templates. */
@Pipe({ name: 'vcurrency' })
export class VCurrencyPipe implements PipeTransform {
  transform(cents: number | null | undefined): string {
    return formatCents(cents);
  }
}
