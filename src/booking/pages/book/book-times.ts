import { Injectable, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { addDays } from '~/core/format/days';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { minutesOf, timeLabel } from '~/core/format/times';
import { translate } from '~/core/translation/translation-service';
import type { CellRange } from '~/ui-kit/layout/range-strip/next-range';
import { LAST_TIME } from '~/ui-kit/layout/time-scroller/vesk-time-scroller-component';
import type { RequestWindow } from '../../services/booking-payloads';
import { FreeTimes, movedBy, timesSearch } from '../../services/choosing/free-times';
import type { TimeOption } from '../../services/choosing/time-days';
import { areValidDays, offeredDays } from '../../services/day-ranges/day-ranges';
import { getAmountFrequency } from '../../services/frequencies';
import { ANY_RATING, BEST_RATING, GOOD_RATING, RATING_CHOICES, findChoice } from '../../services/pro-choice';
import { ProChoicesService } from '../../services/pro-choices-service';
import { clockAt } from '../../services/times/booking-days';
import type { RangeRules } from '../../services/times/range-rules';
import { firstStart } from '../../services/times/window-rules';
import { BookChoices, isAwaited } from './book-choices';
import { Step } from './book-page-params';

const NO_RANGE: CellRange = { start: null, end: null };

/** The fourth step of the book page: the time. The earlier choices decide which of its four forms is shown. */
@Injectable()
export class BookTimes {
  private readonly choices = inject(BookChoices);
  private readonly proChoices = inject(ProChoicesService);
  private readonly values = this.choices.values;

  /** The present time, read anew with every choice: the page may stay open for hours. */
  readonly clock = computed(() => (this.values(), clockAt(this.choices.property()?.timezone)));

  readonly needed = computed(() => getAmountFrequency(this.choices.frequency()));
  readonly mode = computed(() => {
    const [{ view }, pro] = [this.values(), this.choices.pro()];
    if (pro && view === 'pro_request') return 'pro_request';
    if (this.needed() > 1) return 'several';
    return pro || (this.choices.showSelectTime() && view !== 'window') ? 'single' : 'window';
  });
  readonly listsTimes = computed(() => this.mode() === 'single' || this.mode() === 'several');

  /** Null until the person reaches this step: nothing is searched before. */
  private readonly subject = computed(() => {
    const { property, service, frequency } = this.choices;
    const [place, serviceKey, often] = [property(), service()?.key, frequency()];
    const isReached = (this.values().highestStep ?? 0) >= Step.time;
    return isReached && place && serviceKey && often
      ? { property: place, serviceKey, frequency: often }
      : null;
  });

  /** Every search names the moved work, so that a job doesn't make its own pro seem busy. */
  readonly moved = computed(() => movedBy(this.choices.bookingType(), this.values()));

  // The chosen rating, or else the best one with free times.
  private readonly seeksRating = computed(() => {
    const { pro, showSelectTime, design } = this.choices;
    return !pro() && showSelectTime() && !!design()?.showsRatings && !this.values().rating;
  });
  readonly bestRating = query(() => {
    const subject = this.subject();
    if (!subject || !this.seeksRating()) return null;
    const search = {
      ...timesSearch(subject.property, subject.serviceKey, subject.frequency),
      ...this.moved(),
    };
    return this.proChoices.firstWithTimes([BEST_RATING, GOOD_RATING, ANY_RATING], search);
  });
  readonly rating = computed(() =>
    this.seeksRating()
      ? this.bestRating.data()
      : (findChoice(RATING_CHOICES, this.values().rating) ?? ANY_RATING),
  );
  /** The pro or rating that may take the work. */
  readonly who = computed(() => this.choices.pro() ?? this.rating());

  // The list of times.
  readonly free = new FreeTimes(() => {
    const [subject, pro, { privateDay, picked }] = [this.subject(), this.who(), this.values()];
    if (!subject || !pro || !this.listsTimes()) return null;
    return { ...subject, moved: this.moved(), pro, day: privateDay, picked };
  });
  readonly isLoading = computed(() => !this.who() || (this.listsTimes() && isAwaited(this.free.load)));
  /** Which of the week's times is chosen next. Once all are chosen, the last one can be changed. */
  readonly position = computed(() => Math.min(this.free.chosen().length, this.needed() - 1));
  private isOutdated = false;

  // The window.
  readonly firstDay = computed(() => {
    const { today } = this.clock();
    return firstStart(this.clock(), today) <= LAST_TIME ? today : addDays(today, 1);
  });
  readonly days = computed(() => {
    const days = this.values().windowDays;
    return days?.start && days.start >= this.firstDay() ? days : NO_RANGE;
  });
  readonly firstHour = computed(() => firstStart(this.clock(), this.days().start ?? ''));
  readonly hours = computed(() => {
    const hours = this.values().windowHours;
    return hours?.start && hours.start >= this.firstHour() ? hours : NO_RANGE;
  });
  /** Whether the chosen hours are too short for the job. */
  readonly isTooShort = computed(() => {
    const { start, end } = this.hours();
    return !!start && !!end && minutesOf(end) - minutesOf(start) < (this.choices.service()?.duration ?? 0);
  });
  /** Null until a long enough window is chosen. */
  readonly window = computed((): RequestWindow | null => {
    const [days, hours] = [this.days(), this.hours()];
    if (!days.start || !hours.start || this.isTooShort()) return null;
    return {
      start_date_no_earlier_than: days.start,
      start_time_no_earlier_than: hours.start,
      end_date_no_later_than: days.end ?? days.start,
      end_time_no_later_than: hours.end ?? hours.start,
    };
  });
  /** Whether to send a request. One day and one hour are simply booked, unless a request was asked for. */
  readonly isRangeSelection = computed(
    () =>
      this.mode() === 'window' && (this.choices.showSelectTime() || !!(this.days().end ?? this.hours().end)),
  );

  // The request to one pro.
  readonly rules = computed((): RangeRules => {
    const { service, isPrivate } = this.choices;
    return { clock: this.clock(), duration: service()?.duration || 30, isPrivate: isPrivate() };
  });
  readonly requestDays = computed(() => offeredDays(this.rules(), this.values().requestDays ?? []));

  readonly isValid = computed(() => {
    if (this.listsTimes()) return this.free.isComplete();
    if (this.mode() === 'window') return !!this.window() && !!this.who();
    return this.requestDays().length > 0 && areValidDays(this.rules(), this.requestDays());
  });

  /** The chosen times, translated, even if a time was just booked and is no longer listed. */
  readonly summary = computed(() => {
    const picked = this.values().picked ?? [];
    switch (this.mode()) {
      case 'single':
        return picked[0] ? pickText(picked[0], 'ccc') : '';
      case 'several':
        return picked.map((value) => pickText(value, 'cccc')).join(' + ');
      case 'window':
        return [
          rangeText(this.days(), (day) => formatDateTime(day, 'ccc LLL d')),
          rangeText(this.hours(), timeLabel),
        ]
          .filter(Boolean)
          .join(' · ');
      case 'pro_request': {
        const count = this.requestDays().length;
        return count === 1 ? translate('1 day requested') : translate('{count} days requested', { count });
      }
    }
  });

  /** Starts the step afresh: drops the picked times, and lets the list try the ratings again, the best first. */
  begin(): void {
    const rating = this.choices.showSelectTime() ? undefined : this.values().rating;
    this.choices.keep({ view: undefined, picked: undefined, privateDay: undefined, rating });
    this.markAsOutdated();
  }

  markAsOutdated(): void {
    this.isOutdated = true;
  }

  refreshIfOutdated(): void {
    if (this.isOutdated && this.free.load.data()) void this.free.load.refetch();
    this.isOutdated = false;
  }

  pick({ value }: TimeOption): void {
    // Also saves the rating, so that a later search can't change it.
    this.choices.keep({
      picked: [...this.pickedBefore(this.position()), value],
      rating: this.rating()?.filter,
    });
  }

  dropPicksFrom(position: number): void {
    this.choices.keep({ picked: this.pickedBefore(position) });
  }

  private pickedBefore(position: number): string[] {
    return this.free
      .chosen()
      .slice(0, position)
      .map(({ value }) => value);
  }
}

/** Turns "yyyy-MM-dd HH:mm" into words. */
export function pickText(value: string, weekday: 'ccc' | 'cccc'): string {
  const [date = '', time = ''] = value.split(' ');
  return translate('{date} at {time}', {
    date: formatDateTime(date, `${weekday} LLL d`),
    time: timeLabel(time),
  });
}

function rangeText({ start, end }: CellRange, textOf: (key: string) => string): string {
  return [start, end].flatMap((key) => (key ? textOf(key) : [])).join(' – ');
}
