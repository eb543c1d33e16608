import type { BackupTime, RescheduleSettings } from '~/models/reschedule-settings';

// Builds the account's backup-time settings from the different forms that ask for them.

type Cleaning = NonNullable<RescheduleSettings['cleaning']>;
type State = RescheduleSettings['state'];

export interface Switches {
  /** Whether another pro may take the job. */
  homekeeperSubstitutes: boolean;
  /** Whether the job may move to the backup times. */
  backupTimes: boolean;
}

export interface DayEntry {
  times: BackupTime;
}

export interface DayRow {
  weekDay: number;
  status: boolean;
  workTimeBegin?: { beginFormated: string } | null;
  workTimeEnd?: { endFormated: string } | null;
}

const SWITCHES: Record<Cleaning, Switches> = {
  any_homekeeper_customized_times: { homekeeperSubstitutes: true, backupTimes: true },
  any_homekeeper_same_cleaning: { homekeeperSubstitutes: true, backupTimes: false },
  preferred_homekeeper_customized_times: { homekeeperSubstitutes: false, backupTimes: true },
};

function cleaningOf({ homekeeperSubstitutes, backupTimes }: Switches): Cleaning | undefined {
  if (!homekeeperSubstitutes) return backupTimes ? 'preferred_homekeeper_customized_times' : undefined;
  return backupTimes ? 'any_homekeeper_customized_times' : 'any_homekeeper_same_cleaning';
}

const bodyOf = (state: State, times: BackupTime[], cleaning?: Cleaning): RescheduleSettings => ({
  state,
  plan: 'change_plan',
  times,
  ...(cleaning && { cleaning }),
});

/** What the settings allow. Empty if they are active, but allow nothing. */
export function scheduleAssuranceTypes({ state, cleaning }: RescheduleSettings): Partial<Switches> {
  if (state === 'inactive') return { homekeeperSubstitutes: false, backupTimes: false };
  return { ...(cleaning && SWITCHES[cleaning]) };
}

/** A week without backup times. */
export const timeScheduleAssurance = (): { times: BackupTime[] } => ({
  times: Array.from({ length: 7 }, (_, week_day) => ({ week_day, start_time: '00:00', end_time: '00:00' })),
});

/** The settings with these switches, and with backup times only on `days`. */
export function scheduleAssuranceDataFormat(
  days: readonly DayEntry[],
  switches: Switches,
): RescheduleSettings {
  const week = timeScheduleAssurance().times.map(
    (empty) => days.findLast(({ times }) => times.week_day === empty.week_day)?.times ?? empty,
  );
  const cleaning = cleaningOf(switches);
  return bodyOf(cleaning ? 'active' : 'inactive', week, cleaning);
}

/** If `state` is "active", allows other pros, and keeps the backup times on or off. Otherwise switches off both. */
export function scheduleAssuranceOfState(
  state: State,
  { cleaning, times }: Pick<RescheduleSettings, 'cleaning' | 'times'>,
): RescheduleSettings {
  if (state !== 'active') return bodyOf(state, times);
  const backupTimes = !!cleaning && SWITCHES[cleaning].backupTimes;
  return bodyOf(state, times, cleaningOf({ homekeeperSubstitutes: true, backupTimes }));
}

/**
 * `state` switches the backup times, `allow` other pros. A plan on several days a week gets other pros instead of
 * backup times.
 */
export function scheduleAssuranceFormat(
  days: readonly DayEntry[],
  state: State,
  allow: 'allow' | 'notAllow',
  plan: { oneMoreDays?: unknown } | null = null,
): RescheduleSettings {
  const switches =
    state === 'active' && plan?.oneMoreDays
      ? SWITCHES.any_homekeeper_same_cleaning
      : { homekeeperSubstitutes: allow === 'allow', backupTimes: state === 'active' };
  return bodyOf(
    'active',
    days.map(({ times }) => times),
    cleaningOf(switches),
  );
}

/** The rows that are switched on and filled in. */
export function prepareToSaveDays<Row extends DayRow>(rows: readonly Row[]): (Row & DayEntry)[] {
  return rows.flatMap((row) => {
    const { status, weekDay: week_day, workTimeBegin: begin, workTimeEnd: end } = row;
    if (!status || !begin || !end) return [];
    return [{ ...row, times: { week_day, start_time: begin.beginFormated, end_time: end.endFormated } }];
  });
}
