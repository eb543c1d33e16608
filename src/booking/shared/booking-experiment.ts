import { isInPartnerFlow } from '~/auth/shared/partner-offer';

const EXPERIMENTS = [
  'rental-control',
  'rental-v1a',
  'rental-v1b',
  'rental-v2a',
  'rental-v2b',
  'rental-v3',
  'consumer-control',
  'consumer-test1',
  'consumer-test2',
] as const;

export type BookingExperiment = (typeof EXPERIMENTS)[number];

const CROSSED_OUT: readonly (BookingExperiment | null)[] = [
  'consumer-test1',
  'consumer-test2',
  'rental-v1a',
  'rental-v1b',
  'rental-v2a',
  'rental-v2b',
  'rental-v3',
];

/** The experiment that decides how this account sees prices and VESK+. A partner's visitors see the control. */
export function getBookingExperiment(): BookingExperiment | null {
  if (isInPartnerFlow()) return 'consumer-control';
  return (localStorage.getItem('bookingExperiment') || null) as BookingExperiment | null;
}

/** Assigns an experiment by the last digit of the account's id, unless its e-mail address names one. */
export function assignBookingExperiment(account: { id: number; email: string; isRental: boolean }): void {
  const named = EXPERIMENTS.find((name) => account.email.includes(name));
  const drawn = (account.isRental ? rentalExperiment : consumerExperiment)(account.id % 10);
  localStorage.setItem('bookingExperiment', named ?? drawn);
}

function rentalExperiment(digit: number): BookingExperiment {
  if (digit <= 2) return 'rental-control';
  if (digit <= 4) return 'rental-v2a';
  return digit <= 6 ? 'rental-v2b' : 'rental-v3';
}

function consumerExperiment(digit: number): BookingExperiment {
  if (digit <= 3) return 'consumer-control';
  return digit <= 6 ? 'consumer-test1' : 'consumer-test2';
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

/** Whether a single job is called "One Time (+25%)". Most experiments don't name the surcharge. */
export function namesSurcharge(experiment: BookingExperiment | null): boolean {
  return experiment === null || experiment === 'consumer-control';
}
