import { Pipe, type PipeTransform } from '@angular/core';
import { DateTime } from 'luxon';
import { translateDateNames } from '~/core/format/date-names';
import { addDays, isoDay } from '~/core/format/days';
import { translate } from '~/core/translation/translation-service';

/**
 * "Today 3:05pm", "Yesterday 3:05pm", "Mar 5 3:05pm", and with the year when it is another one. What stays open
 * overnight names the day on which it is read: `{{ entry.sent_at | timeIndicator: today() }}`, from `isoDay`.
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
