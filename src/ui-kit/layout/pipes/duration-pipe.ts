import { Pipe, type PipeTransform } from '@angular/core';
import { displayLanguage } from '~/core/translation/translation-service';

/** Minutes as hours with at most two decimals: "1 hour", "1.5 hours". */
@Pipe({ name: 'duration' })
export class DurationPipe implements PipeTransform {
  transform(minutes: number | null | undefined): string {
    const hours = { style: 'unit', unit: 'hour', unitDisplay: 'long', maximumFractionDigits: 2 } as const;
    return new Intl.NumberFormat(displayLanguage(), hours).format((minutes ?? 0) / 60);
  }
}
