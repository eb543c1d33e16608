import { TestBed } from '@angular/core/testing';
import { Settings } from 'luxon';
import { TranslationService } from '../translation/translation-service';
import { formatDateTime } from './parse-date-time-pipe';
import { formatCents } from './v-currency-pipe';

afterEach(() => {
  localStorage.removeItem('language');
  vi.useRealTimers();
});

it.each([
  ['en', '2024-03-05T14:30:00-05:00', 'ddd MMM d', undefined, 'Tue Mar 5, 2024'],
  ['de', '2024-03-05T14:30:00-05:00', 'ddd MMM d', undefined, 'Die Mär 5, 2024'],
  ['es', '2024-03-05T14:30:00-05:00', 'ddd MMM d', undefined, 'Mar Mar 5, 2024'],
  ['pt', '2025-03-03', 'dddd MMM d', undefined, 'Segunda-feira Mar 3'],
  ['en', '2025-07-04T21:05:00Z', 'h:mma', undefined, '9:05pm'],
  ['ru', '2025-07-04T21:05:00Z', 'ddd MMM d h:mma', undefined, 'Пт Июл 4 9:05pm'],
  ['nl', '2025-07-04T21:05:00Z', 'h:mma', undefined, '9:05PM'],
  ['en', '2025-07-04T21:05:00Z', 'h:mma', 'America/New_York', '5:05pm'],
  ['en', '2025-01-15', 'MMM d', 'America/Los_Angeles', 'Jan 15'],
  ['en', '2024-12-31', 'MMM d, yyyy', undefined, 'Dec 31, 2024'],
  ['en', '2024-12-31', 'MM-dd', undefined, '12-31'],
  ['en', '2026-01-02', 'MMMM d', undefined, 'January 2'],
  ['en', '2025-01-15 08:00:00', 'EEEE LLLL d hh:mma', undefined, 'Wednesday January 15 08:00am'],
  ['en', '2025-05-01', 'MMM d - MMM d', undefined, 'May 1 - May 1'],
  ['en', 'soon', 'MMM d', undefined, '-'],
  ['en', '', 'MMM d', undefined, '-'],
  ['en', null, 'MMM d', undefined, '-'],
])('writes in %s %s by %s in zone %s: %s', async (language, text, pattern, zone, written) => {
  vi.useFakeTimers({ now: new Date('2025-06-15T12:00:00Z'), toFake: ['Date'] });
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({})));
  localStorage.setItem('language', language);
  await TestBed.inject(TranslationService).notifyLanguageChange();
  expect(formatDateTime(text, pattern, zone)).toBe(written);
});

it("writes a property's time that the device's clock skips", () => {
  Settings.defaultZone = 'America/New_York';
  expect(formatDateTime('2027-03-14T02:30', 'ddd MMM d h:mma')).toBe('Sun Mar 14 2:30am');
  Settings.defaultZone = 'system';
});

it.each([
  [0, '$0'],
  [null, '$0'],
  [5, '$0.05'],
  [100_000, '$1,000'],
  [123_456, '$1,234.56'],
  [-250, '-$2.50'],
  [-200, '-$2'],
])('writes %s cents as %s', (cents, text) => {
  expect(formatCents(cents)).toBe(text);
});
