import { Pipe, type PipeTransform } from '@angular/core';
import { DateTime } from 'luxon';
import { translateDateNames } from '~/core/format/date-names';
import { addDays, isoDay } from '~/core/format/days';
import { translate } from '~/core/translation/translation-service';

/** A time as "3:05 PM" today, "Yesterday 3:05 PM", before that "Mar 5 3:05 PM". For `today`, see `timeIndicator`. */
@Pipe({ name: 'messageTime' })
export class MessageTimePipe implements PipeTransform {
  transform(value: string | null | undefined, today = isoDay()): string {
    if (!value) return '';
    const moment = DateTime.fromJSDate(new Date(value));
    const time = moment.toLocaleString(DateTime.TIME_SIMPLE);
    if (moment.toISODate() === today) return time;
    if (moment.toISODate() === addDays(today, -1)) return `${translate('Yesterday')} ${time}`;
    return `${translateDateNames(moment.toFormat('MMM d', { locale: 'en-US' }))} ${time}`;
  }
}
