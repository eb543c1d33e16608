import { selectTimeOpts } from '~/booking/shared/time-options';
import type { SelectItem } from '~/models/select-item';

/** A choice that says more exactly when a trigger fires. */
export interface TriggerField {
  name: string;
  label: string;
  icon: string;
  items: SelectItem<string | number>[];
  defaultValue: string | number;
  /** Whether the field takes only half a row. */
  isHalf?: boolean;
}

const CALENDAR = 'assets/svg/calendar.svg';
const LIST = 'assets/svg/list.svg';
const ORDINAL_ENDINGS: Partial<Record<Intl.LDMLPluralRule, string>> = { one: 'st', two: 'nd', few: 'rd' };
const ordinals = new Intl.PluralRules('en', { type: 'ordinal' });

const words = (...labels: string[]) =>
  labels.map((viewValue) => ({ viewValue, value: viewValue.toLowerCase() }));
const numbers = (count: number, show: (value: number) => string = String) =>
  Array.from({ length: count }, (_, index) => ({ value: index + 1, viewValue: show(index + 1) }));

// Not translated: the names of time zones.
const TIME_ZONES = [
  'UTC',
  'US/Eastern',
  'US/Central',
  'US/Mountain',
  'US/Pacific',
  'US/Alaska',
  'US/Hawaii',
  'Europe/London',
  'Europe/Paris',
  'Europe/Berlin',
  'Asia/Tokyo',
  'Asia/Shanghai',
  'Australia/Sydney',
];

const timezone: TriggerField = {
  name: 'timezone',
  label: 'Timezone',
  icon: CALENDAR,
  items: TIME_ZONES.map((value) => ({ value, viewValue: value, isName: true })),
  defaultValue: 'US/Eastern',
};
const onWeekends: TriggerField = {
  name: 'trigger_on_weekends',
  label: 'Trigger on weekends',
  icon: CALENDAR,
  items: words('Yes', 'No'),
  defaultValue: 'yes',
};
const timeOfDay: TriggerField = {
  name: 'time_of_day',
  label: 'Time',
  icon: CALENDAR,
  items: selectTimeOpts().map(({ value, viewValue }) => ({
    value,
    viewValue: viewValue.toUpperCase().replace(/[AP]M/, ' $&'),
  })),
  defaultValue: '09:00',
};
const dayOfWeek: TriggerField = {
  name: 'day_of_the_week',
  label: 'Day of week',
  icon: CALENDAR,
  items: words('Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'),
  defaultValue: 'monday',
};
const dayOfMonth: TriggerField = {
  name: 'date_of_the_month',
  label: 'Day of month',
  icon: CALENDAR,
  items: numbers(31, (day) => day + (ORDINAL_ENDINGS[ordinals.select(day)] ?? 'th')),
  defaultValue: 1,
};
const dueDirection: TriggerField = {
  name: 'due_date_within_direction',
  label: 'Before or after',
  icon: LIST,
  items: words('Before', 'After'),
  defaultValue: 'before',
  isHalf: true,
};

function amount(of: string, label: string, defaultValue: number): TriggerField {
  return { name: `${of}_value`, label, icon: CALENDAR, items: numbers(60), defaultValue, isHalf: true };
}

function span(of: string, label: string, defaultValue: number): TriggerField[] {
  const items = words('Minutes', 'Hours', 'Days');
  return [
    amount(of, label, defaultValue),
    { name: `${of}_unit`, label: 'Unit', icon: LIST, items, defaultValue: 'hours', isHalf: true },
  ];
}

/** The fields of each trigger. Triggers that are missing here have none. */
export const specialTriggerFields = new Map<string, TriggerField[]>([
  ['scheduled.every_day', [timezone, onWeekends, timeOfDay]],
  ['scheduled.every_hour', [timezone, onWeekends]],
  ['scheduled.every_week', [timezone, timeOfDay, dayOfWeek]],
  ['scheduled.every_month', [timezone, timeOfDay, dayOfMonth]],
  ['custom.job.should_have_started', span('past_from_start', 'How far past the job start', 1)],
  ['custom.job.should_have_completed', span('past_from_end', 'How far past the job end', 1)],
  ['custom.job.start_within', span('start_within', 'Job starts within', 24)],
  ['custom.guest_reservation.checkin_within', span('checkin_within', 'Reservation checks in within', 24)],
  [
    'custom.issue_report.due_date_within_range',
    [amount('due_date_within', 'Maintenance task due within', 1), dueDirection],
  ],
]);
