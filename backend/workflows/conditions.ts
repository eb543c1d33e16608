import { DateTime } from 'luxon';
import { z } from 'zod';
import type { FilterOperator, InputOption } from '../../src/automations/workflow-catalogue.ts';
import { fillIn, isEmpty, type Outputs } from './texts.ts';

export const timezones: InputOption[] = [
  { value: 'Pacific/Honolulu', label: 'Hawaii Time' },
  { value: 'America/Anchorage', label: 'Alaska Time' },
  { value: 'America/Los_Angeles', label: 'Pacific Time' },
  { value: 'America/Denver', label: 'Mountain Time' },
  { value: 'America/Chicago', label: 'Central Time' },
  { value: 'America/New_York', label: 'Eastern Time' },
  { value: 'UTC', label: 'UTC' },
];

const groups = z.array(
  z.array(
    z.object({
      left_value: z.string(),
      operator: z.string(),
      right_value: z.union([z.string(), z.number()]).nullish(),
      timezone: z.string().nullish(),
    }),
  ),
);

interface Operator {
  label: string;
  /** What the field is compared with. */
  kind: 'text' | 'number' | 'money' | 'date' | 'nothing';
  holds: (left: string, right: string, now: DateTime) => boolean;
}

/** `NaN` if the text has no number, so that no comparison is true. */
const numberOf = (text: string) => (/\d/.test(text) ? Number(text.replace(/[$,\s]/g, '')) : NaN);

const weekdays = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];
const nearDays = ['yesterday', 'today', 'tomorrow'];

/** The start of the named day. A weekday means the next one with this name, perhaps today. */
function dayOf(text: string, now: DateTime): DateTime {
  const today = now.startOf('day');
  if (nearDays.includes(text)) return today.plus({ days: nearDays.indexOf(text) - 1 });
  if (weekdays.includes(text)) return today.plus({ days: (weekdays.indexOf(text) + 8 - today.weekday) % 7 });
  const { zone } = now;
  const written = DateTime.fromFormat(text, 'MM/dd/yyyy', { zone });
  return (written.isValid ? written : DateTime.fromISO(text, { zone })).startOf('day');
}

const ofTexts = (label: string, test: (left: string, right: string) => boolean): Operator => ({
  label: `(Text) ${label}`,
  kind: 'text',
  holds: (left, right) => test(left.toLowerCase(), right.toLowerCase()),
});

/** `sign` is the sign of the field minus the value. */
const ofNumbers = (label: string, sign: number): Operator => ({
  label: `(Number) ${label}`,
  kind: 'number',
  holds: (left, right) => Math.sign(numberOf(left) - numberOf(right)) === sign,
});

/** Fields are in dollars, and values in cents. */
const ofMoney = (label: string, sign: number): Operator => ({
  label: `(Money) ${label}`,
  kind: 'money',
  holds: (left, right) => Math.sign(Math.round(numberOf(left) * 100) - numberOf(right)) === sign,
});

const ofDays = (label: string, sign: number): Operator => ({
  label: `(Date) ${label}`,
  kind: 'date',
  holds: (left, right, now) =>
    !sign && weekdays.includes(right)
      ? dayOf(left, now).weekday === weekdays.indexOf(right) + 1
      : Math.sign(dayOf(left, now).toMillis() - dayOf(right, now).toMillis()) === sign,
});

const operators = new Map<string, Operator>([
  ['text_contains', ofTexts('Contains', (left, right) => left.includes(right))],
  ['text_does_not_contain', ofTexts('Does not contain', (left, right) => !left.includes(right))],
  ['text_equals', ofTexts('Exactly matches', (left, right) => left === right)],
  ['number_greater_than', ofNumbers('Greater than', 1)],
  ['number_less_than', ofNumbers('Less than', -1)],
  ['number_equals', ofNumbers('Equals', 0)],
  ['money_greater_than', ofMoney('Greater than', 1)],
  ['money_less_than', ofMoney('Less than', -1)],
  ['date_equals', ofDays('Is on', 0)],
  ['date_before', ofDays('Is before', -1)],
  ['date_after', ofDays('Is after', 1)],
  ['exists', { label: 'Exists', kind: 'nothing', holds: (left) => left !== '' }],
  ['does_not_exist', { label: 'Does not exist', kind: 'nothing', holds: (left) => left === '' }],
]);

export const operatorOptions = [...operators].map(([operator_key, { label, kind }]): FilterOperator => ({
  operator_key,
  operator_label: label,
  operator_inputs: [
    { key: 'left_value', type: 'select', required: true },
    { key: 'operator', type: 'select', required: true },
    ...(kind === 'nothing' ? [] : [{ key: 'right_value', type: 'text', required: true }]),
    ...(kind === 'date'
      ? [
          {
            key: 'timezone',
            label: 'Timezone',
            type: 'select',
            required: false,
            form: { options: timezones },
          },
        ]
      : []),
  ],
}));

/** Whether every rule has a field, an operator and, if needed, a value. */
export function isCompleteCondition(value: unknown): boolean {
  const rules = groups.safeParse(value).data?.flat() ?? [];
  return (
    rules.length > 0 &&
    rules.every(({ left_value, operator, right_value }) => {
      const kind = operators.get(operator)?.kind;
      return kind && left_value && (kind === 'nothing' || !isEmpty(right_value));
    })
  );
}

/** Fills in the values that the rules compare. */
export const fillCondition = (value: unknown, outputs: Outputs): z.output<typeof groups> =>
  groups.parse(value).map((rules) =>
    rules.map((rule) => ({
      ...rule,
      left_value: fillIn(rule.left_value, outputs),
      right_value: fillIn(rule.right_value, outputs),
    })),
  );

/**
 * Whether all rules of at least one group are true. Days are in the time zone of `now`, unless a rule names another.
 */
export const conditionHolds = (filled: unknown, now: DateTime): boolean =>
  groups
    .parse(filled)
    .some(
      (rules) =>
        rules.length &&
        rules.every(({ left_value, operator, right_value, timezone }) =>
          operators
            .get(operator)
            ?.holds(left_value, String(right_value ?? ''), timezone ? now.setZone(timezone) : now),
        ),
    );
