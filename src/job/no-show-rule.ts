import { DateTime } from 'luxon';
import type { UtilService } from '~/core/util/util-service';

const WAIT_MINUTES = 20;

/** Whether the pro has had their time to turn up. `start` is the job's, in the property's `zone`. */
export function mayReportNoShow(start: string, zone: string | undefined, now = Date.now()): boolean {
  return now >= DateTime.fromISO(start, { zone }).plus({ minutes: WAIT_MINUTES }).toMillis();
}

/** Tells the person that it is too early. */
export function showNoShowWait(util: UtilService): Promise<string> {
  return util.showAlert(
    'Please Wait to Mark No Show',
    'Pros typically ask for a 30 minute buffer for unexpected delays. Please wait until 20 minutes after start time before reporting them as a no show.',
    false,
    [{ text: 'Ok', role: 'cancel' }],
  );
}
