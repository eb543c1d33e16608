import type { AutomaticBookingSetting } from '../../src/models/address.ts';
import { kind, type Store, type Stored } from '../store.ts';
import { findService } from './service.ts';

/** What is booked at a property after each stay. */
export interface AutoSchedule {
  address_id: number;
  automatic_booking_enabled: boolean;
  /** This field and the next are also the check-out and check-in times of stays whose feed has none. */
  booking_start_time_no_earlier_than: string;
  booking_end_time_no_later_than: string;
  book_when_days_left_to_check_in_date_is_within: number;
  max_days_to_perform_job_after_checkout: number;
  /** Never empty. */
  service_keys: string[];
  /**
   * Whether a job at the property was cancelled or moved to another day, or a request has ended, since auto-schedule
   * last looked there.
   */
  needs_new_look?: boolean;
}

export const autoSchedules = kind<AutoSchedule>('auto-schedule', ({ address_id }) => String(address_id));

const usualService = 'regular_cleaning.four_hours';

/** The property's setting. Without one, the usual values, switched off. */
export const autoScheduleAt = (store: Store, address_id: number): AutoSchedule =>
  store.find(autoSchedules, String(address_id)) ?? {
    address_id,
    automatic_booking_enabled: false,
    booking_start_time_no_earlier_than: '10:30',
    booking_end_time_no_later_than: '16:00',
    book_when_days_left_to_check_in_date_is_within: 28,
    max_days_to_perform_job_after_checkout: 0,
    service_keys: [usualService],
  };

/** Only saves the setting. `autoSchedule` then books the jobs. */
export const saveAutoSchedule = (
  store: Store,
  account: number,
  change: Partial<AutoSchedule> & { address_id: number },
): Stored<AutoSchedule> =>
  store.put(autoSchedules, account, { ...autoScheduleAt(store, change.address_id), ...change });

/** Changes a saved setting, and with it the time when auto-schedule next looks at the property. */
export function updateAutoSchedule(
  store: Store,
  account: number,
  address_id: number,
  change: Partial<AutoSchedule>,
): void {
  const setting = store.find(autoSchedules, String(address_id));
  if (setting) store.update(autoSchedules, account, setting.id, change);
}

/** The setting as it is sent: with only one service, by default the first. */
export function showAutoSchedule(
  { service_keys, needs_new_look: _, ...setting }: Stored<AutoSchedule>,
  service?: string,
): AutomaticBookingSetting {
  const { key, name } = findService(service ?? service_keys[0] ?? usualService);
  return { ...setting, booking_cancellation_strategy: 'cancel', required_team_service: { key, name } };
}
