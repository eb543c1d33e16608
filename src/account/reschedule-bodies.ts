import type { BackupTime, RescheduleSettings } from '~/models/reschedule-settings';

// The account's backup-time settings, built from the several forms in which they can be asked for.

type Cleaning = NonNullable<RescheduleSettings['cleaning']>;
type State = RescheduleSettings['state'];

export interface Switches {
  /** Another pro may take the job. */
  homekeeperSubstitutes: boolean;
  /** The job may move to the backup times of its day. */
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

/** Empty for active settings that name no way. */
export function scheduleAssuranceTypes({ state, cleaning }: RescheduleSettings): Partial<Switches> {
  if (state === 'inactive') return { homekeeperSubstitutes: false, backupTimes: false };
  return { ...(cleaning && SWITCHES[cleaning]) };
}

/** A week without backup times. */
export const timeScheduleAssurance = (): { times: BackupTime[] } => ({
  times: Array.from({ length: 7 }, (_, week_day) => ({ week_day, start_time: '00:00', end_time: '00:00' })),
});

/** The days that are not named have no backup time. */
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

/** Switches substitutes on, or everything off. Backup times that counted go on counting. */
export function scheduleAssuranceOfState(
  state: State,
  { cleaning, times }: Pick<RescheduleSettings, 'cleaning' | 'times'>,
): RescheduleSettings {
  if (state !== 'active') return bodyOf(state, times);
  const backupTimes = !!cleaning && SWITCHES[cleaning].backupTimes;
  return bodyOf(state, times, cleaningOf({ homekeeperSubstitutes: true, backupTimes }));
}

/** `state` is that of the backup times, `allow` is about substitutes. A plan of several days a week cannot move. */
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
