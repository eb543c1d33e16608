import { Pipe, type PipeTransform } from '@angular/core';
import { DateTime } from 'luxon';

/** "Today 3:05pm", "Yesterday 3:05pm", "Mar 5 3:05pm", and with the year when it is another one. */
@Pipe({ name: 'timeIndicator' })
export class TimeIndicatorPipe implements PipeTransform {
  transform(value: string | null | undefined): string {
    if (!value) return '';
    const moment = DateTime.fromISO(value);
    const now = DateTime.now();
    const time = moment.toFormat('h:mma').toLowerCase();
    if (moment.hasSame(now, 'day')) return `Today ${time}`;
    if (moment.hasSame(now.minus({ days: 1 }), 'day')) return `Yesterday ${time}`;
    return `${moment.toFormat(moment.hasSame(now, 'year') ? 'MMM d' : 'MMM d, yyyy')} ${time}`;
  }
}
