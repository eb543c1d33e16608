import { Pipe, type PipeTransform } from '@angular/core';
import { DateTime } from 'luxon';
import { translateDateNames } from '~/core/format/date-names';
import { translate } from '~/core/translation/translation-service';

/** The time of a message: "3:05 PM" today, "Yesterday 3:05 PM", before that "Mar 5 3:05 PM". */
@Pipe({ name: 'messageTime' })
export class MessageTimePipe implements PipeTransform {
  transform(value: string | null | undefined): string {
    if (!value) return '';
    const moment = DateTime.fromJSDate(new Date(value));
    const now = DateTime.now();
    const time = moment.toLocaleString(DateTime.TIME_SIMPLE);
    if (moment.hasSame(now, 'day')) return time;
    if (moment.hasSame(now.minus({ days: 1 }), 'day')) return `${translate('Yesterday')} ${time}`;
    return `${translateDateNames(moment.toFormat('MMM d', { locale: 'en-US' }))} ${time}`;
  }
}
