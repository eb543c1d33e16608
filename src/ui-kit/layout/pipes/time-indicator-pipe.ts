import { Pipe, type PipeTransform } from '@angular/core';
import { DateTime } from 'luxon';
import { translateDateNames } from '~/core/format/date-names';
import { translate } from '~/core/translation/translation-service';

/** "Today 3:05pm", "Yesterday 3:05pm", "Mar 5 3:05pm", and with the year when it is another one. */
@Pipe({ name: 'timeIndicator' })
export class TimeIndicatorPipe implements PipeTransform {
  transform(value: string | null | undefined): string {
    if (!value) return '';
    const moment = DateTime.fromISO(value, { locale: 'en-US' });
    const now = DateTime.now();
    const time = moment.toFormat('h:mma').toLowerCase();
    if (moment.hasSame(now, 'day')) return `${translate('Today')} ${time}`;
    if (moment.hasSame(now.minus({ days: 1 }), 'day')) return `${translate('Yesterday')} ${time}`;
    const date = moment.toFormat(moment.hasSame(now, 'year') ? 'MMM d' : 'MMM d, yyyy');
    return `${translateDateNames(date)} ${time}`;
  }
}
