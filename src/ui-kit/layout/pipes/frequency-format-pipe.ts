import { Pipe, type PipeTransform } from '@angular/core';

const LABELS: Record<string, string> = {
  every_day: 'Every Day',
  every_week: 'Every Week',
  every_other_week: 'Every Other Week',
  twice_a_week: '2x Per Week',
  thrice_a_week: '3x Per Week',
  every_four_weeks: 'Every Four Weeks',
  once: 'One Time (+10%)',
};

/** The label of a plan's frequency. */
@Pipe({ name: 'frequencyFormat' })
export class FrequencyFormatPipe implements PipeTransform {
  transform(frequency: string | null | undefined): string | null | undefined {
    if (!frequency) return frequency;
    // Leaves out the surcharge, which rental accounts don't pay.
    if (frequency === 'once' && localStorage.getItem('airbnb') === 'true') return 'One Time';
    return LABELS[frequency];
  }
}
