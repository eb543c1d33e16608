import type { TimeDay, TimeOption } from '../choosing/time-days';

export interface MoreTimesResult {
  /** Whether all needed times are chosen. */
  completed: boolean;
  /** The second time, and the third if needed. */
  timesSelected: TimeOption[];
}

export interface MoreTimesParams {
  firstTime: TimeOption;
  thriceAWeek: boolean;
  /** The free times on the days after the first time. */
  dateTimes: TimeDay[];
  /** The service and its frequency, translated. */
  frequencyLabel: string;
  /** Markup, as the opener shows it. */
  price: string;
  /** Called as soon as the last time is chosen, however the modal is then closed. */
  report?: (result: MoreTimesResult) => void;
}
