import type { TimeDay, TimeOption } from '../choosing/time-days';

export interface MoreTimesResult {
  /** Every time that is needed has been picked. */
  completed: boolean;
  /** The second time, then the third. */
  timesSelected: TimeOption[];
}

export interface MoreTimesParams {
  firstTime: TimeOption;
  thriceAWeek: boolean;
  /** The days after the first time's. */
  dateTimes: TimeDay[];
  /** Service and frequency, translated. */
  frequencyLabel: string;
  /** Markup, as the opener shows it. */
  price: string;
  /** Hears of the last pick at once, however the modal is closed afterwards. */
  report?: (result: MoreTimesResult) => void;
}
