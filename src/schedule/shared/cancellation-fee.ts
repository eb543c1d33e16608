import { formatCents } from '~/core/format/v-currency-pipe';
import { translate } from '~/core/translation/translation-service';

interface Fee {
  cancellation_fee?: number;
}

/** Says what cancelling these bookings costs, for the question before it. Translated; empty if nothing is due. */
export function feeNotice(bookings: readonly Fee[]): string {
  const cents = bookings.reduce((sum, { cancellation_fee = 0 }) => sum + cancellation_fee, 0);
  return cents ? translate('You’ll be billed a cancellation fee of {fee}.', { fee: formatCents(cents) }) : '';
}

/**
 * Like `feeNotice`, but also says how many jobs end, for a question that does not name them:
 *
 *     body: this.comingJobs.bookingsAt([property]).then(endNotice),
 */
export function endNotice(bookings: readonly Fee[]): string {
  const n = bookings.length;
  if (!n) return '';
  const count = n === 1 ? translate('1 job is cancelled.') : translate('{n} jobs are cancelled.', { n });
  return `${count} ${feeNotice(bookings)}`.trim();
}
