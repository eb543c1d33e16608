import { Component, computed, input, output } from '@angular/core';
import type { CellRange } from '../range-strip/next-range';
import { RangeStripComponent } from '../range-strip/range-strip-component';

const CELLS = [
  ['08:00', '8am'],
  ['09:30', '9:30am'],
  ['11:00', '11am'],
  ['12:30', '12:30pm'],
  ['14:00', '2pm'],
  ['15:30', '3:30pm'],
  ['17:00', '5pm'],
  ['18:30', '6:30pm'],
  ['20:00', '8pm'],
  ['21:00', '9pm'],
].map(([key = '', time = '']) => ({ key, lines: [time] }));

export const LAST_TIME = '21:00';

/** A strip of the times at which a job can start, in which a time or a range of times is chosen. Times are "HH:mm". */
@Component({
  selector: 'vesk-time-scroller',
  imports: [RangeStripComponent],
  template: `
    <vesk-range-strip
      label="Times"
      icon="assets/svg/time-outline.svg"
      style="--cell-width: 60px"
      [cells]="cells()"
      [start]="rangeStart() ?? null"
      [end]="rangeEnd() ?? null"
      (rangeChanged)="rangeChanged.emit($event)"
    />
  `,
  styles: ':host { display: block }',
})
export class VeskTimeScrollerComponent {
  readonly rangeStart = input<string | null>();
  readonly rangeEnd = input<string | null>();
  /** Earlier times are left out. */
  readonly firstTime = input('');
  /** Emits after every press. The end is null while only one time is chosen. */
  readonly rangeChanged = output<CellRange>();

  protected readonly cells = computed(() => CELLS.filter(({ key }) => key >= this.firstTime()));
}
