import { formatCents } from '~/core/format/v-currency-pipe';
import { translate } from '~/core/translation/translation-service';

/** What cancelling these bookings costs, for the question before it. Translated; empty while nothing is due. */
export function feeNotice(bookings: readonly { cancellation_fee?: number }[]): string {
  const cents = bookings.reduce((sum, { cancellation_fee = 0 }) => sum + cancellation_fee, 0);
  return cents ? translate('You’ll be billed a cancellation fee of {fee}.', { fee: formatCents(cents) }) : '';
}
