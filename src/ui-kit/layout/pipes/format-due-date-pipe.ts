import { Pipe, type PipeTransform } from '@angular/core';
import { DateTime } from 'luxon';
import { translateDateNames } from '~/core/format/date-names';

/** "Mar 5" for a task's due date. */
@Pipe({ name: 'formatDueDate' })
export class FormatDueDatePipe implements PipeTransform {
  transform(value: string | null | undefined): string {
    // A date without a time is a calendar day: it reads the same in every zone.
    const day = DateTime.fromISO(value ?? '', { locale: 'en-US' });
    return day.isValid ? translateDateNames(day.toFormat('MMM d')) : '';
  }
}
