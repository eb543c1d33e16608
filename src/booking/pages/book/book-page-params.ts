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

/** What the book page is opened with, and what the person has chosen on it since. */
export interface BookPageParams extends BookJobParams {
  /** Of the path. One of `PAGE_VARIANTS` holds over `pageVariant`. */
  variant?: string;
  addsVeskPlus?: boolean;

  step?: Step;
  /** The furthest one since the property was chosen. */
  highestStep?: Step;
  /** Null: find a new pro. */
  proId?: number | null;
  /** The key of the kind of work. Null: none, whatever the page would begin with. */
  subcategory?: string | null;
  serviceKey?: string;
  frequency?: Frequency;
  /** By the key of the kind of work. */
  answers?: Record<string, BookingFormAnswer[]>;

  /** The filter of a rating. */
  rating?: string;
  /** In place of the list of times. */
  view?: 'window' | 'pro_request';
  privateDay?: string;
  /** "yyyy-MM-dd HH:mm", in order. */
  picked?: string[];
  windowDays?: CellRange;
  windowHours?: CellRange;
  requestDays?: RequestTimeBlock[];
  /** A first card was sent from this page: its field stays after a reload, since the card may have been declined. */
  entersCard?: boolean;
  /** There was one on file until it was declined here. */
  hadCard?: boolean;
}
