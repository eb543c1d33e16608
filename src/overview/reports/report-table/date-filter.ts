import { DateTime } from 'luxon';
import { type DateRange, isoText } from '~/ui-kit/elements/daterange/date-range';
import type { FilterCondition } from '../dashboard-report';

const DAY = 'yyyy/MM/dd';
const TODAY = '{today}';

/** What the date field shows for the filter of the date column. */
export function periodOf(filter: FilterCondition | undefined): Required<DateRange> {
  const named = (key: string) => ({ customStringSelect: key, start: null, end: null });
  if (!filter) return named('all_time');
  const { operator, value } = filter;
  if (value.includes('from')) {
    const pieces = value.split('"');
    const day = (index: number) => DateTime.fromFormat(pieces[index] ?? '', DAY);
    return {
      customStringSelect: 'custom',
      start: isoText(day(3).startOf('day')),
      end: isoText(day(7).endOf('day')),
    };
  }
  if (value === TODAY && operator === '<=') return named('past');
  if (value === TODAY && operator === '>=') return named('future');
  return named(/\{(.*?)\}/.exec(value)?.[1] ?? 'all_time');
}

/** The filters of the date column for one of the field's named periods. */
export function presetFilters(key: string): FilterCondition[] {
  if (key === 'all_time') return [];
  if (key === 'past' || key === 'future') return [{ operator: key === 'past' ? '<=' : '>=', value: TODAY }];
  return [{ operator: key === 'today' || key === 'tomorrow' ? 'equals' : 'between', value: `{${key}}` }];
}

/** Like `presetFilters`, but for the days of two ISO times, on the device's clock. */
export function customFilters({ start, end }: { start: string; end: string }): FilterCondition[] {
  return [{ operator: 'between', value: `{"from": "${formatDate(start)}", "to": "${formatDate(end)}"}` }];
}

const formatDate = (time: string): string => DateTime.fromISO(time).toFormat(DAY);
