import { Pipe, type PipeTransform } from '@angular/core';

/** Minutes as hours with at most two decimals: "1 hour", "1.5 hours". */
@Pipe({ name: 'duration' })
export class DurationPipe implements PipeTransform {
  transform(minutes: number | null | undefined): string {
    const hours = Math.round(((minutes ?? 0) / 60) * 100) / 100;
    return `${hours} ${hours === 1 ? 'hour' : 'hours'}`;
  }
}
