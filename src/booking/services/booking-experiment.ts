import { isInPartnerFlow } from '~/auth/partner/partner-offer';

export type BookingExperiment =
  | 'consumer-control'
  | 'consumer-test1'
  | 'consumer-test2'
  | 'rental-control'
  | 'rental-v1a'
  | 'rental-v1b'
  | 'rental-v2a'
  | 'rental-v2b'
  | 'rental-v3';

const CROSSED_OUT: readonly (BookingExperiment | null)[] = [
  ...(['consumer-test1', 'consumer-test2'] as const),
  ...(['rental-v1a', 'rental-v1b', 'rental-v2a', 'rental-v2b', 'rental-v3'] as const),
];

/** How prices and VESK+ are presented to this account. A partner's offer is not mixed with an experiment. */
export function getBookingExperiment(): BookingExperiment | null {
  if (isInPartnerFlow()) return 'consumer-control';
  return (localStorage.getItem('bookingExperiment') || null) as BookingExperiment | null;
}

export function getPriceExperiment(experiment: BookingExperiment | null): 'showCrossedOutDiscount' | null {
  return CROSSED_OUT.includes(experiment) ? 'showCrossedOutDiscount' : null;
}

export function getSubscriptionExperiment(
  experiment: BookingExperiment | null,
): 'showInlineSubscriptionSales' | 'showPopupSubscriptionSales' | null {
  if (experiment === 'rental-v2a' || experiment === 'rental-v2b') return 'showInlineSubscriptionSales';
  return experiment === 'rental-v3' ? 'showPopupSubscriptionSales' : null;
}

/** Outside the experiments a single job is called "One Time (+25%)". */
export function namesSurcharge(experiment: BookingExperiment | null): boolean {
  return experiment === null || experiment === 'consumer-control';
}
