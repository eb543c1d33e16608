import { Component, computed, input, output } from '@angular/core';
import { DateTime } from 'luxon';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import type { CellRange } from '../range-strip/next-range';
import { RangeStripComponent } from '../range-strip/range-strip-component';

/** A strip of the coming days, in which a day or a range of days is chosen. Dates are "yyyy-MM-dd". */
@Component({
  selector: 'vesk-date-scroller',
  imports: [RangeStripComponent],
  template: `
    <vesk-range-strip
      label="Days"
      icon="assets/svg/calendar.svg"
      [cells]="cells()"
      [start]="rangeStart() ?? null"
      [end]="rangeEnd() ?? null"
      (rangeChanged)="rangeChanged.emit($event)"
    />
  `,
  styles: ':host { display: block }',
})
export class VeskDateScrollerComponent {
  readonly rangeStart = input<string | null>();
  readonly rangeEnd = input<string | null>();
  /** By default, today on this device. */
  readonly firstDay = input(DateTime.now().toISODate());
  readonly daysToShow = input(30);
  /** Emits after every press. The end is null while only one day is chosen. */
  readonly rangeChanged = output<CellRange>();

  protected readonly cells = computed(() =>
    Array.from({ length: this.daysToShow() }, (_, index) => {
      const key = DateTime.fromISO(this.firstDay()).plus({ days: index }).toISODate() ?? '';
      return { key, lines: ['MMM', 'd', 'ccc'].map((pattern) => formatDateTime(key, pattern)) };
    }),
  );
}
