import { DateTime } from 'luxon';

/** Formats a day ("2025-03-04") or a time ("09:05"), in English whatever the language. Empty without a day or time. */
export function inEnglish(dayOrTime: string | null | undefined, pattern: string): string {
  // In UTC no hour is skipped by a change of the clocks.
  const moment = DateTime.fromISO(dayOrTime ?? '', { locale: 'en-US', zone: 'utc' });
  return moment.isValid ? moment.toFormat(pattern) : '';
}
