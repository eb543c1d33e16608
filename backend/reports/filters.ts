import { DateTime } from 'luxon';
import { fail } from '../http.ts';
import { isoDate } from '../jobs/times.ts';
import type { ReportFilter } from '../records/report.ts';
import { keyOf, shownOf, type Cell, type Row } from './rows.ts';
import type { Field } from './templates.ts';

type Test = (cell: Cell | undefined, timezone: string) => boolean;
type Period = [first: string, last: string];

const textTests = new Map<string, (text: string, wanted: string) => boolean>([
  ['contains', (text, wanted) => text.includes(wanted)],
  ['equals', (text, wanted) => text === wanted],
  ['begins with', (text, wanted) => text.startsWith(wanted)],
  ['ends with', (text, wanted) => text.endsWith(wanted)],
  ['not contains', (text, wanted) => !text.includes(wanted)],
  ['not equals', (text, wanted) => text !== wanted],
]);

const numberTests = new Map<string, (number: number, wanted: number) => boolean>([
  ['>', (number, wanted) => number > wanted],
  ['>=', (number, wanted) => number >= wanted],
  ['equals', (number, wanted) => number === wanted],
  ['<', (number, wanted) => number < wanted],
  ['<=', (number, wanted) => number <= wanted],
]);

const isWithin = (date: string, [first, last]: Period) => first <= date && date <= last;
const dateTests = new Map<string, typeof isWithin>([
  ['equals', isWithin],
  ['between', isWithin],
  ['<=', (date, [, last]) => date <= last],
  ['>=', (date, [first]) => date >= first],
]);

/** How far ahead a period lies. Weeks begin on Monday. */
const periods = new Map<string, ['day' | 'week' | 'month', number]>([
  ['{today}', ['day', 0]],
  ['{tomorrow}', ['day', 1]],
  ['{last_week}', ['week', -1]],
  ['{next_week}', ['week', 1]],
  ['{last_month}', ['month', -1]],
  ['{next_month}', ['month', 1]],
]);

const jobStates = ['scheduled', 'in_progress', 'completed'];

/** Makes a test of whether a row passes a filter. If the filter doesn't fit its column, the call fails. */
export function testOf(field: Field, { operator, value }: ReportFilter): (row: Row) => boolean {
  const make =
    field.key === 'jobs.status'
      ? statusTest
      : { string: textTest, number: numberTest, date: dateTest }[field.type];
  const test = make(operator, value.trim());
  const read = field.key === 'jobs.payment_method' ? keyOf : (cell?: Cell) => cell;
  return (row) => test(read(row.cells[field.key]), row.timezone);
}

const wrongOperator = (): never => fail(422, 'This kind of filter does not fit the column.');

function statusTest(operator: string, value: string): Test {
  if (operator !== 'in') wrongOperator();
  const wanted = value.split(',').map((state) => state.trim());
  if (!wanted.every((state) => jobStates.includes(state))) fail(422, 'Please select a job status.');
  return (cell) => wanted.includes(String(keyOf(cell)));
}

function textTest(operator: string, value: string): Test {
  const fits = textTests.get(operator) ?? wrongOperator();
  if (!value) fail(422, 'Please select a value.');
  const wanted = value.toLowerCase();
  return (cell) => fits(String(shownOf(cell) ?? '').toLowerCase(), wanted);
}

function numberTest(operator: string, value: string): Test {
  const fits = numberTests.get(operator) ?? wrongOperator();
  if (!/^-?(\d+\.?\d*|\.\d+)$/.test(value)) fail(422, 'Please enter a number.');
  return (cell) => typeof cell === 'number' && fits(cell, Number(value));
}

function dateTest(operator: string, value: string): Test {
  const fits = dateTests.get(operator) ?? wrongOperator();
  const periodIn = namedPeriod(value) ?? customPeriod(value);
  return (cell, timezone) => {
    const date = keyOf(cell);
    return typeof date === 'string' && fits(date, periodIn(timezone));
  };
}

function namedPeriod(value: string): ((timezone: string) => Period) | undefined {
  const period = periods.get(value);
  if (!period) return undefined;
  const [unit, ahead] = period;
  const known = new Map<string, Period>();
  return (timezone) => {
    let days = known.get(timezone);
    if (!days) {
      const time = DateTime.now()
        .setZone(timezone)
        .plus({ [unit]: ahead });
      known.set(timezone, (days = [isoDate(time.startOf(unit)), isoDate(time.endOf(unit))]));
    }
    return days;
  };
}

function customPeriod(value: string): () => Period {
  const [, from, to] = /^\{\s*"from":\s*"([^"]*)",\s*"to":\s*"([^"]*)"\s*\}$/.exec(value) ?? [];
  const [first, last] = [from, to].map((text = '') => DateTime.fromFormat(text, 'yyyy/MM/dd').toISODate());
  if (!first || !last || last < first) fail(422, 'Please select a valid period.');
  return () => [first, last];
}
