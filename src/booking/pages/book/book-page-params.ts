import type { CellRange } from '~/ui-kit/layout/range-strip/next-range';
import type { BookingFormAnswer, RequestTimeBlock } from '../../services/booking-payloads';
import type { Frequency } from '../../services/frequencies';
import type { BookJobParams } from '../../shared/book-job-params';

export const Step = { location: 1, service: 2, details: 3, time: 4, confirm: 5 } as const;
export type Step = (typeof Step)[keyof typeof Step];

export const PAGE_VARIANTS: readonly string[] = [
  'cleaning-any-time',
  'cleaning-select-time',
  'all-categories-any-time',
  'all-categories-select-time',
];

/** What the book page was opened with, and what the person has chosen on it since. */
export interface BookPageParams extends BookJobParams {
  /** From the path. Wins over `pageVariant` if it is one of `PAGE_VARIANTS`. */
  variant?: string;
  addsVeskPlus?: boolean;

  step?: Step;
  /** The furthest step since the property was chosen. */
  highestStep?: Step;
  /** Null means a new pro. */
  proId?: number | null;
  /** The key of the kind of work. Null means none, even if the page would begin with one. */
  subcategory?: string | null;
  serviceKey?: string;
  frequency?: Frequency;
  /** The answers by kind of work. */
  answers?: Record<string, BookingFormAnswer[]>;

  /** The filter of the chosen rating. */
  rating?: string;
  /** Shown instead of the list of times. */
  view?: 'window' | 'pro_request';
  privateDay?: string;
  /** The chosen times as "yyyy-MM-dd HH:mm", in order. */
  picked?: string[];
  windowDays?: CellRange;
  windowHours?: CellRange;
  requestDays?: RequestTimeBlock[];
  /** Whether a card was entered here. It may have been declined, so the card field stays after a reload. */
  entersCard?: boolean;
  /** Whether a card on file was declined here. */
  hadCard?: boolean;
}
