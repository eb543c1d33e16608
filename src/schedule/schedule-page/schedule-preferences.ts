import { inject, Injectable, signal } from '@angular/core';
import { VeskStorage } from '~/core/storage/vesk-storage';
import type { PeriodRange } from '../calendar/calendar-dates';
import { NO_FILTERS, type ScheduleFilters } from '../calendar/schedule-filters';
import {
  type DateRangeOption,
  type ListRange,
  type ScheduleViewMode,
  THIS_MONTH,
  VIEW_MODES,
} from './schedule-periods';

const MODE = 'scheduleViewMode';
const LIST_OPTION = 'listViewDateRangeOption';
const LIST_DATES = 'listViewCustomDateRange';
const FILTERS = 'scheduleFilters';

/** The person's preferences for the schedule, kept on the device. */
@Injectable({ providedIn: 'root' })
export class SchedulePreferences {
  private readonly storage = inject(VeskStorage);
  private readonly chosenMode = signal<ScheduleViewMode | null>(null);
  private readonly chosenFilters = signal(readFilters());
  private listRange = THIS_MONTH;

  /** Null until the mode is read. */
  readonly mode = this.chosenMode.asReadonly();
  readonly filters = this.chosenFilters.asReadonly();

  constructor() {
    void this.restore();
  }

  setMode(mode: ScheduleViewMode): void {
    this.chosenMode.set(mode);
    void this.storage.save(MODE, mode);
  }

  setFilters(filters: ScheduleFilters): void {
    this.chosenFilters.set(filters);
    localStorage.setItem(FILTERS, JSON.stringify(filters));
  }

  lastListRange(): ListRange {
    return this.listRange;
  }

  keepListRange(range: ListRange): void {
    this.listRange = range;
    void this.storage.save(LIST_OPTION, range.option);
    if (range.custom) void this.storage.save(LIST_DATES, range.custom);
  }

  private async restore(): Promise<void> {
    const [mode, option, custom] = await Promise.all([
      this.storage.retrieve<ScheduleViewMode>(MODE),
      this.storage.retrieve<DateRangeOption>(LIST_OPTION),
      this.storage.retrieve<PeriodRange>(LIST_DATES),
    ]).catch(() => []);
    if (option && (option !== 'custom' || custom)) this.listRange = { option, custom };
    if (this.chosenMode()) return;
    // Takes an unknown mode for the week's former name.
    if (mode && !VIEW_MODES.includes(mode)) this.setMode('WEEK_MON_SUN');
    else this.chosenMode.set(mode ?? 'SEVEN_DAYS');
  }
}

function readFilters(): ScheduleFilters {
  try {
    const filters = { ...NO_FILTERS, ...(JSON.parse(localStorage.getItem(FILTERS) ?? '{}') as object) };
    if (Object.values(filters).every(Array.isArray)) return filters;
  } catch {
    // The stored text is not JSON: removes it below.
  }
  localStorage.removeItem(FILTERS);
  return NO_FILTERS;
}
