import type { GuestType } from '../shared/guest-account-service';

export interface Flow {
  /** The account that a visitor gets. */
  accountType: GuestType;
  intro: string;
  /** The page that follows the first property. */
  next: string;
  /** Set in local storage, so that a later page can greet people from this flow. */
  flag?: string;
}

const PRICING = 'Enter the address for instant pricing & availability.';
const FEATURES = 'All VESK features require a property. Add your first one today.';

/** The ways to sign up that end with a first property, by their name in the address. */
export const FLOWS = {
  rental: {
    accountType: 'rental',
    intro: PRICING,
    next: 'book-job',
    flag: 'cameFromRentalSelfBooking',
  },
  normal: { accountType: 'regular', intro: PRICING, next: 'book-job' },
  /** For people who follow a pro's link to book that pro. */
  private: { accountType: 'regular', intro: PRICING, next: 'book-job' },
  company: { accountType: 'company', intro: FEATURES, next: 'schedule' },
  developer: {
    accountType: 'regular',
    intro: FEATURES,
    next: 'success',
    flag: 'cameFromDeveloperSelfBooking',
  },
  maintenance: {
    accountType: 'regular',
    intro: FEATURES,
    next: 'overview',
    flag: 'cameFromMaintenanceSelfBooking',
  },
  /** For employees with credit from an employer. */
  employee: { accountType: 'regular', intro: FEATURES, next: 'get-started' },
} satisfies Record<string, Flow>;

export type FlowType = keyof typeof FLOWS;

export function isFlowType(text: string): text is FlowType {
  return Object.hasOwn(FLOWS, text);
}
