import { Component, computed, input, model, signal } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import type { RequestTimeBlock, TimeRange } from '../booking-payloads';
import { requestableDates } from '../requestable-dates';
import {
  type RangeRules,
  nextTimeRange,
  rangeEndFor,
  rangeEndTimes,
  rangeStartTimes,
} from '../times/range-rules';
import { offeredDays, rangeFields, withRanges } from './day-ranges';

interface Day {
  date: string;
  ranges: TimeRange[];
}

/**
 * Lets the person offer times to one pro, with a card for each day of the next four weeks.
 *
 *     <app-day-ranges [rules]="rules()" [days]="days()" (daysChange)="params.set({ requestDays: $event })" />
 *
 * Once `areValidDays` is true, send `offeredDays(rules, days)`.
 */
@Component({
  selector: 'app-day-ranges',
  imports: [CardComponent, CheckboxComponent, SelectComponent, SmallButtonComponent, TextComponent],
  templateUrl: './day-ranges-component.html',
  styleUrl: './day-ranges-component.scss',
})
export class DayRangesComponent {
  readonly rules = input.required<RangeRules>();
  readonly days = model.required<RequestTimeBlock[]>();
  /** How many cards are shown until "View More Days". */
  readonly shownAtFirst = input(Infinity);
  /** What ticking a day offers: the whole day, or just enough time for the job. */
  readonly firstRange = input<'day' | 'job'>('day');
  /** The text below a wrong time. Without it, the field is only marked. */
  readonly errorMessage = input('');

  protected readonly showAllDays = signal(false);
  private readonly offered = computed(() => offeredDays(this.rules(), this.days()));

  private readonly allCards = computed(() => {
    const rules = this.rules();
    return requestableDates(rules.clock.today).map(({ date, displayFormat }) => {
      const ranges = this.offered().find((day) => day.date === date)?.times ?? [];
      const rows = rangeFields(rules, ranges).map(({ controls }) => ({
        ...controls,
        ends: rangeEndTimes(rules, controls.start_time.value),
      }));
      const starts = rangeStartTimes(rules, date);
      return { date, displayFormat, ranges, rows, starts, next: this.nextRange({ date, ranges }) };
    });
  });
  /** Never hides days with times, which would be sent unseen. */
  protected readonly cards = computed(() => {
    const cards = this.allCards();
    const hidesTimes = cards.slice(this.shownAtFirst()).some(({ ranges }) => ranges.length);
    return this.showAllDays() || hidesTimes ? cards : cards.slice(0, this.shownAtFirst());
  });
  protected readonly hasMoreDays = computed(() => this.cards().length < this.allCards().length);

  protected markCheckbox(day: Day, isTicked: boolean | null | undefined): void {
    if (isTicked) this.addNewTimeRange(day);
    else this.keep(day, []);
  }

  protected addNewTimeRange(day: Day): void {
    const range = this.nextRange(day);
    if (range) this.keep(day, [...day.ranges, range]);
  }

  protected removeTimeRange(day: Day, index: number): void {
    this.keep(
      day,
      day.ranges.filter((_, place) => place !== index),
    );
  }

  protected startTimeChange(day: Day, index: number, start: string): void {
    this.change(day, index, { start_time: start, end_time: rangeEndFor(this.rules(), start) });
  }

  protected change(day: Day, index: number, change: Partial<TimeRange>): void {
    this.keep(
      day,
      day.ranges.map((range, place) => (place === index ? { ...range, ...change } : range)),
    );
  }

  private nextRange({ date, ranges }: Day): TimeRange | null {
    const range = nextTimeRange(this.rules(), date, ranges);
    if (!range || this.firstRange() === 'day') return range;
    return { ...range, end_time: rangeEndFor(this.rules(), range.start_time) };
  }

  private keep({ date }: Day, ranges: TimeRange[]): void {
    if (!this.hasMoreDays()) this.showAllDays.set(true);
    this.days.set(withRanges(this.offered(), date, ranges));
  }
}
