import { DateTime } from 'luxon';
import type { UtilService } from '~/core/util/util-service';

const WAIT_MINUTES = 20;

/** Whether the pro has had enough time to arrive. `start` is in the property's time zone. */
export function mayReportNoShow(start: string, zone: string | undefined, now = Date.now()): boolean {
  return now >= DateTime.fromISO(start, { zone }).plus({ minutes: WAIT_MINUTES }).toMillis();
}

/** Says that it is too early to report a no-show. */
export function showNoShowWait(util: UtilService): Promise<string> {
  return util.showAlert(
    'Please Wait to Mark No Show',
    'Pros typically ask for a 30 minute buffer for unexpected delays. Please wait until 20 minutes after start time before reporting them as a no show.',
    false,
    [{ text: 'Ok', role: 'cancel' }],
  );
}
