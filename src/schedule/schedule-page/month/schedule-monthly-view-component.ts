import { Component, computed, inject, input, signal } from '@angular/core';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { displayLanguage } from '~/core/translation/translation-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { dayLabel, type PeriodRange } from '../../calendar/calendar-dates';
import type { JobEvent, RequestEvent } from '../../calendar/schedule-event';
import type { ScheduleProperty } from '../../calendar/schedule-rows';
import { jobTone } from '../../job-badge/job-tone';
import { JobBadgeComponent } from '../../shared/job-badge-component';
import { isOver } from '../../shared/job-status';
import { PlaceholderJobs } from '../../shared/placeholder-jobs';
import { ScheduleActions } from '../schedule-actions';
import { ScheduleChoices } from '../schedule-choices';
import { statusText } from '../status-text';
import { monthDays, totalJobsToShow } from './month-days';

// Not translated: the other languages use the names of their calendar.
const ENGLISH_WEEKDAYS = ['Sun', 'Mon', 'Tues', 'Wed', 'Thu', 'Fri', 'Sat'];
const STAYS_IN_CARD = 4;

/** A month for all properties together. Pointing at a job or at a day's stays shows more about them. */
@Component({
  selector: 'vesk-schedule-monthly-view',
  imports: [ImageComponent, JobBadgeComponent, ScrollWrapperComponent, TranslatePipe],
  templateUrl: './schedule-monthly-view-component.html',
  styleUrl: './schedule-monthly-view-component.scss',
  host: { '(window:resize)': 'measure()' },
})
export class ScheduleMonthlyViewComponent {
  private readonly placeholders = inject(PlaceholderJobs);
  private readonly jobsToShow = signal(totalJobsToShow(innerHeight));
  protected readonly actions = inject(ScheduleActions);
  protected readonly today = inject(ScheduleChoices).today;

  readonly properties = input.required<readonly ScheduleProperty[]>();
  readonly period = input.required<PeriodRange>();
  readonly isLoading = input(false);

  private readonly days = computed(() => monthDays(this.period(), this.properties()));

  protected readonly weekdays = computed(() =>
    displayLanguage() === 'en'
      ? ENGLISH_WEEKDAYS
      : this.days()
          .slice(0, 7)
          .map(({ fullDate }) => dayLabel(fullDate, 'EEE')),
  );

  protected readonly cells = computed(() =>
    this.days().map((day) => ({
      ...day,
      label: dayLabel(day.fullDate, 'EEEE, MMMM d'),
      rows: day.jobs.slice(0, this.jobsToShow()).map(describe),
      moreJobs: day.jobs.length - this.jobsToShow(),
      stays: day.reservations.slice(0, STAYS_IN_CARD),
      moreStays: day.reservations.length - STAYS_IN_CARD,
      placeholders: this.placeholderWidths(day.fullDate, day.otherMonth),
    })),
  );

  protected measure(): void {
    this.jobsToShow.set(totalJobsToShow(innerHeight));
  }

  private placeholderWidths(day: string, isOtherMonth: boolean): number[] {
    if (this.isLoading()) return isOtherMonth ? [] : this.jobsToShow() > 1 ? [100, 100, 40] : [100, 40];
    return this.placeholders.all().flatMap(({ date }) => (date === day ? 100 : []));
  }
}

function describe(event: JobEvent | RequestEvent) {
  const isJob = event.kind === 'job';
  return {
    event,
    tone: isOver(event.status) ? 'over' : jobTone(event.status),
    service: serviceTitle((isJob && event.object.service_name) || event.serviceCategory),
    times: isJob
      ? [`${dayLabel(event.startDate, 'MMM d, yyyy')} ${event.time}`]
      : event.parsedRequestTimes.map(({ date, times }) => `${date} ${times}`),
    pros: isJob ? event.homekeeperNames : event.object.homekeeper?.name,
    status: statusText(event),
  };
}
