import { Pipe, type PipeTransform } from '@angular/core';
import { DateTime } from 'luxon';
import { translateDateNames } from '~/core/format/date-names';

// The order matters: "MMMM" must be replaced before "MMM", and "dddd" before "ddd".
const LEGACY_TOKENS: readonly [string, string][] = [
  ['YYYY', 'yyyy'],
  ['YY', 'yy'],
  ['Q', 'q'],
  ['MMMM', 'LLLL'],
  ['MMM', 'LLL'],
  ['DD', 'dd'],
  ['D', 'd'],
  ['dddd', 'cccc'],
  ['ddd', 'ccc'],
  ['A', 'a'],
];

function toPattern(format: string): string {
  return LEGACY_TOKENS.reduce((pattern, [legacy, letters]) => pattern.replaceAll(legacy, letters), format);
}

function parse(value: string, inputFormat?: string): DateTime {
  if (inputFormat) return DateTime.fromFormat(value, toPattern(inputFormat));
  const attempts = [
    () => DateTime.fromISO(value),
    () => DateTime.fromSQL(value),
    () => DateTime.fromFormat(value, 'MM/dd/yyyy'),
  ];
  for (const attempt of attempts) {
    const moment = attempt();
    if (moment.isValid) return moment;
  }
  return DateTime.invalid('unreadable');
}

/** Formats a date or a time of day by a pattern such as "M/DD/YY", in the device's zone unless `zone` is "utc". */
@Pipe({ name: 'customdate' })
export class CustomDatePipe implements PipeTransform {
  transform(value: string | null | undefined, format?: string, zone?: string, inputFormat?: string): string {
    const parsed = parse(value ?? '', inputFormat);
    if (!parsed.isValid) return 'Invalid date';
    const moment = zone === 'utc' ? parsed.toUTC() : parsed.toLocal();
    if (!format) return moment.toISO() ?? 'Invalid date';
    return translateDateNames(moment.toFormat(toPattern(format), { locale: 'en-US' }));
  }
}
