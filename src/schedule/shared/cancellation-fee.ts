import { formatCents } from '~/core/format/v-currency-pipe';
import { translate } from '~/core/translation/translation-service';

interface Fee {
  cancellation_fee?: number;
}

/** What cancelling these bookings costs, for the question before it. Translated; empty while nothing is due. */
export function feeNotice(bookings: readonly Fee[]): string {
  const cents = bookings.reduce((sum, { cancellation_fee = 0 }) => sum + cancellation_fee, 0);
  return cents ? translate('You’ll be billed a cancellation fee of {fee}.', { fee: formatCents(cents) }) : '';
}

/**
 * The same for a question that does not name the jobs itself: how many end, and what that costs.
 *
 *     body: this.comingJobs.bookingsAt([property]).then(endNotice),
 */
export function endNotice(bookings: readonly Fee[]): string {
  const n = bookings.length;
  if (!n) return '';
  const count = n === 1 ? translate('1 job is cancelled.') : translate('{n} jobs are cancelled.', { n });
  return `${count} ${feeNotice(bookings)}`.trim();
}
