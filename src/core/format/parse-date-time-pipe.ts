import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { DateTime } from 'luxon';
import { displayLanguage } from '../translation/translation-service';
import { translateDateNames } from './date-names';

/**
 * Writes a date-time of the back end (ISO 8601 or SQL) by a pattern such as "ddd MMM d" or "h:mma", in `zone` (a
 * time-zone name or "local") or, without `zone`, as it stands. Dates of earlier years get their year. A text that is
 * not a date gives "-".
 */
export function formatDateTime(
  text: string | null | undefined,
  pattern: string,
  zone?: string | null,
): string {
  // Without any time zone, reads the text as UTC: there, no change of the clocks skips an hour.
  const written = parse(text, zone || 'utc');
  const date = zone ? written.setZone(zone) : written;
  if (!date.isValid) return '-';

  const tokens = pattern.replace('dddd', 'EEEE').replace('ddd', 'EEE');
  const formatted = translateDateNames(date.toFormat(tokens, { locale: 'en-US' }));
  const needsYear = /MMM|LLL/.test(tokens) && !tokens.includes('yy') && date.year < DateTime.now().year;
  return needsYear ? `${formatted}, ${date.year}` : formatted;
}

function parse(text: string | null | undefined, zone: string): DateTime {
  const date = DateTime.fromISO(text ?? '', { setZone: true, zone });
  return date.isValid ? date : DateTime.fromSQL(text ?? '');
}

/** `formatDateTime` for templates: `{{ job.starts_at | parseDateTime: 'ddd MMM d' : property.timezone }}`. */
@Pipe({ name: 'parseDateTime', pure: false })
export class ParseDateTimePipe implements PipeTransform {
  private shown = '';
  private shownFor: unknown[] = [];

  transform(text: string | null | undefined, pattern: string, zone?: string | null): string {
    // The pipe is not pure, to follow the language, but formatting at each check of the screen would be too slow.
    const wanted = [text, pattern, zone, displayLanguage()];
    if (wanted.some((value, index) => value !== this.shownFor[index])) {
      this.shown = formatDateTime(text, pattern, zone);
      this.shownFor = wanted;
    }
    return this.shown;
  }
}
