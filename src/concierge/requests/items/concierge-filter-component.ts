import { Component, effect, input, model, output, untracked } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import type { DateRange } from '~/ui-kit/elements/daterange/date-range';
import { DaterangePickerComponent } from '~/ui-kit/elements/daterange/daterange-picker-component';
import { ROLLING_PERIOD_OPTIONS, rollingPeriod } from '~/ui-kit/elements/daterange/rolling-periods';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';

/** The tool bar above a list of items: search, add, and the period in which the items were created. */
@Component({
  selector: 'app-concierge-filter',
  imports: [DaterangePickerComponent, SearchInputComponent, SmallButtonComponent],
  template: `
    <vesk-search-input placeholder="Search" [delay]="300" [(value)]="search" />
    <vesk-small-button
      primary
      image="assets/img/add-button-white.svg"
      [text]="buttonTitle()"
      (buttonClick)="addItem.emit()"
    />
    <vesk-daterange
      label="Date"
      [dateRangeForm]="dateRangeForm"
      [selectOptions]="periods"
      (stringDateOption)="periodChange.emit({ customStringSelect: $event })"
      (customDateOption)="chooseDays($event)"
    />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      align-items: center;
      gap: 12px;
    }
    vesk-daterange {
      grid-column: 1 / -1;
    }
  `,
})
export class ConciergeFilterComponent {
  readonly buttonTitle = input.required<string>();
  readonly search = model('');
  readonly period = input<DateRange>();
  readonly periodChange = output<DateRange>();
  readonly addItem = output();

  protected readonly periods = ROLLING_PERIOD_OPTIONS;
  protected readonly dateRangeForm = new FormGroup({
    customStringSelect: new FormControl<DateRange['customStringSelect']>(null),
    start: new FormControl<DateRange['start']>(null),
    end: new FormControl<DateRange['end']>(null),
  });

  constructor() {
    effect(() => {
      const period = this.period() ?? { customStringSelect: 'all_time' };
      untracked(() => this.dateRangeForm.patchValue(period));
    });
  }

  protected chooseDays(range: DateRange): void {
    const { from, until } = rollingPeriod({ ...range, customStringSelect: 'custom' });
    this.periodChange.emit({ customStringSelect: 'custom', start: from, end: until });
  }
}
