import { Pipe, type PipeTransform } from '@angular/core';
import { translateDateNames } from '~/core/format/date-names';

const WEEKDAYS = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'];

/** The name of a weekday; the week starts on Monday, which is 0. */
@Pipe({ name: 'vweekday' })
export class VweekdayPipe implements PipeTransform {
  transform(index: number, short = false): string | undefined {
    const name = WEEKDAYS[index];
    return name && translateDateNames(short ? name.slice(0, 3) : name);
  }
}
