import { Pipe, type PipeTransform } from '@angular/core';
import { currentTime } from '~/core/format/current-time';
import { displayLanguage } from '~/core/translation/translation-service';

const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** "5 minutes ago", "2 hours ago", "3 days ago". Goes on counting on a page that stays open. */
@Pipe({ name: 'timeAgo', pure: false })
export class TimeAgoPipe implements PipeTransform {
  transform(value: string | null | undefined): string {
    const seconds = (currentTime() - new Date(value ?? '').getTime()) / 1000;
    if (Number.isNaN(seconds)) return '';
    const [size, unit] =
      seconds < HOUR
        ? ([MINUTE, 'minute'] as const)
        : seconds < DAY
          ? ([HOUR, 'hour'] as const)
          : ([DAY, 'day'] as const);
    return new Intl.RelativeTimeFormat(displayLanguage()).format(-Math.floor(seconds / size), unit);
  }
}
