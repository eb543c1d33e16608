import { Component, computed, input, output } from '@angular/core';
import { Validators } from '@angular/forms';
import { controlOf } from '~/core/forms/control-of';
import { DatepickerComponent } from '~/ui-kit/elements/datepicker/datepicker-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { getJobTimeItems } from '../../shared/time-options';
import { type Frequency, getAmountFrequency } from '../frequencies';
import { formatDateForAPI } from '../times/booking-days';
import type { JobStart } from './starting-choices';

const SEVERAL = [
  { date: 'First job date', time: 'First job time' },
  { date: 'Second job date', time: 'Second job time' },
  { date: 'Third job date', time: 'Third job time' },
];

/** Fields for day and time of one job of an assignment. */
@Component({
  selector: 'app-job-start',
  imports: [DatepickerComponent, SelectComponent],
  template: `
    <vesk-datepicker
      icon="assets/svg/calendar.svg"
      errorMessage="Please enter a valid date."
      [label]="labels()?.date"
      [form]="date"
      (optionChange)="changed.emit({ date: dayOf($event) })"
    />
    <vesk-select
      icon="assets/svg/time.svg"
      errorMessage="Please enter a time."
      [label]="labels()?.time"
      [form]="time"
      [items]="assignJobTimeItems"
      (optionChange)="changed.emit({ time: $event })"
    />
  `,
})
export class JobStartComponent {
  readonly start = input.required<JobStart>();
  readonly frequency = input.required<Frequency>();
  /** Which of the week's jobs this is, counted from 0. */
  readonly place = input.required<number>();
  readonly changed = output<Partial<JobStart>>();

  protected readonly labels = computed(() => {
    if (getAmountFrequency(this.frequency()) > 1) return SEVERAL[this.place()];
    return { date: this.frequency() === 'every_day' ? 'Start date' : 'Job date', time: 'Job time' };
  });
  protected readonly date = controlOf(() => this.start().date, Validators.required);
  protected readonly time = controlOf(() => this.start().time, Validators.required);
  protected readonly assignJobTimeItems = getJobTimeItems();
  protected readonly dayOf = formatDateForAPI;
}
