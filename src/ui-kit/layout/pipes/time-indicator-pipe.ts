import { Pipe, type PipeTransform } from '@angular/core';
import { DateTime } from 'luxon';
import { translateDateNames } from '~/core/format/date-names';
import { addDays, isoDay } from '~/core/format/days';
import { translate } from '~/core/translation/translation-service';

/**
 * "Today 3:05pm", "Yesterday 3:05pm" or "Mar 5 3:05pm", with the year if it is not the present one. A page that stays
 * open overnight passes the present day, from `isoDay`: `{{ entry.sent_at | timeIndicator: today() }}`.
 */
@Pipe({ name: 'timeIndicator' })
export class TimeIndicatorPipe implements PipeTransform {
  transform(value: string | null | undefined, today = isoDay()): string {
    if (!value) return '';
    const moment = DateTime.fromISO(value, { locale: 'en-US' });
    const day = moment.toISODate() ?? '';
    const time = moment.toFormat('h:mma').toLowerCase();
    if (day === today) return `${translate('Today')} ${time}`;
    if (day === addDays(today, -1)) return `${translate('Yesterday')} ${time}`;
    const date = moment.toFormat(day.slice(0, 4) === today.slice(0, 4) ? 'MMM d' : 'MMM d, yyyy');
    return `${translateDateNames(date)} ${time}`;
  }
}
