import type { PipeTransform } from '@angular/core';
import { DateTime } from 'luxon';
import { AbbrLastNamePipe } from './abbr-last-name-pipe';
import { CustomDatePipe } from './custom-date-pipe';
import { DisputeIconPipe } from './dispute-icon-pipe';
import { DurationPipe } from './duration-pipe';
import { FormatDueDatePipe } from './format-due-date-pipe';
import { FormatStatePipe } from './format-state-pipe';
import { FrequencyFormatPipe } from './frequency-format-pipe';
import { InitialsPipe } from './initials-pipe';
import { MessageTimePipe } from './message-time-pipe';
import { TelephonePipe } from './telephone-pipe';
import { TimeAgoPipe } from './time-ago-pipe';
import { TimeIndicatorPipe } from './time-indicator-pipe';
import { WeatherIconPipe } from './weather-icon-pipe';

const cases: [pipe: PipeTransform, args: unknown[], shown: unknown][] = [
  [new TelephonePipe(), ['+1 555 123 4567'], '(555) 123-4567'],
  [new TelephonePipe(), ['1-555-123-4567'], '(555) 123-4567'],
  [new TelephonePipe(), ['+1 (555) 123-4567', 'clean'], '5551234567'],
  [new TelephonePipe(), ['+45 12 34 56 78'], '+45 12 34 56 78'],
  [new TelephonePipe(), ['+45 12 34 56 78', 'clean'], '+45 12 34 56 78'],
  [new TelephonePipe(), ['+1 555 123 456'], '+1 555 123 456'],
  [new AbbrLastNamePipe(), ['Ann Lee Smith'], 'Ann S.'],
  [new AbbrLastNamePipe(), ['Ann '], 'Ann'],
  [new AbbrLastNamePipe(), ['Ann Lee', true], 'A.'],
  [new InitialsPipe(), ['mary ann smith'], 'MS'],
  [new InitialsPipe(), ['Jo'], 'JO'],
  [new InitialsPipe(), ['  '], 'BA'],
  [new InitialsPipe(), ['x', '?'], '?'],
  [new CustomDatePipe(), ['2024-03-05', 'M/DD/YY'], '3/05/24'],
  [new CustomDatePipe(), ['03/05/2024', 'YYYY-MM-DD'], '2024-03-05'],
  [new CustomDatePipe(), ['2024-03-05 10:00:00', 'dddd MMM D'], 'Tuesday Mar 5'],
  [new CustomDatePipe(), ['15:00', 'h:mma', 'local', 'HH:mm'], '3:00pm'],
  [new CustomDatePipe(), ['2024-03-05T23:30:00-05:00', 'M/D H:mm', 'utc'], '3/6 4:30'],
  [new CustomDatePipe(), ['2024-03-05', 'M/D', '', 'HH:mm'], 'Invalid date'],
  [new FormatDueDatePipe(), ['2024-03-05'], 'Mar 5'],
  [new DurationPipe(), [60], '1 hour'],
  [new DurationPipe(), [100], '1.67 hours'],
  [new FormatStatePipe(), ['cancelled_once'], 'last minute cancellation'],
  [new FormatStatePipe(), ['in_progress'], 'in progress'],
  [new WeatherIconPipe(), ['Thunderstorm with rain'], 'water_drop'],
  [new WeatherIconPipe(), ['Clear'], 'wb_sunny'],
  [new DisputeIconPipe(), ['dispute.new_kind'], 'assets/img/yellow-alert.svg'],
  [new DisputeIconPipe(), ['job.created'], undefined],
];

it.each(cases)('%o shows %j as %j', (pipe, [value, ...args], shown) => {
  expect(pipe.transform(value, ...args)).toBe(shown);
});

it('names a single cleaning without the surcharge on a rental account', () => {
  expect(new FrequencyFormatPipe().transform('once')).toBe('One Time (+10%)');
  localStorage.setItem('airbnb', 'true');
  expect(new FrequencyFormatPipe().transform('once')).toBe('One Time');
  localStorage.removeItem('airbnb');
});

describe('times seen on March 5, shortly after midnight', () => {
  beforeEach(() => vi.useFakeTimers({ now: DateTime.local(2024, 3, 5, 0, 30).toJSDate(), toFake: ['Date'] }));
  afterEach(() => vi.useRealTimers());

  it.each([
    [0, 'Today 12:30am', '12:30 AM', '0 minutes ago'],
    [59, 'Yesterday 11:31pm', 'Yesterday 11:31 PM', '59 minutes ago'],
    [60, 'Yesterday 11:30pm', 'Yesterday 11:30 PM', '1 hour ago'],
    [48 * 60, 'Mar 3 12:30am', 'Mar 3 12:30 AM', '2 days ago'],
    [65 * 24 * 60, 'Dec 31, 2023 12:30am', 'Dec 31 12:30 AM', '65 days ago'],
  ])('%i minutes old', (minutes, indicator, message, ago) => {
    const value = DateTime.now().minus({ minutes }).toISO() ?? '';
    expect(new TimeIndicatorPipe().transform(value)).toBe(indicator);
    expect(new MessageTimePipe().transform(value).replace('\u202f', ' ')).toBe(message);
    expect(new TimeAgoPipe().transform(value)).toBe(ago);
  });
});
