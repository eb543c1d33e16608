import { Component, computed, effect, input, output, untracked } from '@angular/core';
import { FormControl } from '@angular/forms';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ChipChoiceComponent } from './chip-choice-component';
import { DayTimesComponent } from './day-times-component';
import type { FreeTimes } from './free-times';
import type { TimeDay, TimeOption } from './time-days';

/**
 * Shows the days and times of a `FreeTimes`. For a private pro, shows a field for the day, and that day's times.
 * Content is shown if the platform's pros have no times.
 *
 *     <app-free-times [times]="times" (timeChosen)="pick($event)" (dayChange)="params.set({ day: $event })">
 *       <app-not-bookable … />
 *     </app-free-times>
 */
@Component({
  selector: 'app-free-times',
  imports: [
    CardComponent,
    ChipChoiceComponent,
    DayTimesComponent,
    LoadErrorComponent,
    SelectComponent,
    TranslatePipe,
  ],
  templateUrl: './free-times-component.html',
  styles: `
    :host {
      display: block;
    }
    app-chip-choice,
    p {
      margin: 12px 0 0;
    }
  `,
})
export class FreeTimesComponent {
  readonly times = input.required<FreeTimes>();
  /** Set it if the page lists only some of the days. */
  readonly days = input<readonly TimeDay[] | null>();
  readonly timeChosen = output<TimeOption>();
  readonly dayChange = output<string>();

  protected readonly day = new FormControl<string | null>(null);
  protected readonly dayItems = computed(() =>
    this.times()
      .privateDays()
      .map((value) => ({ value, viewValue: formatDateTime(value, 'EEEE LLLL d') })),
  );
  protected readonly value = computed(() => this.times().chosen().at(0)?.value);
  protected readonly privateTimes = computed(() => this.times().days().at(0)?.times ?? []);

  constructor() {
    effect(() => {
      const day = this.times().privateDay() ?? null;
      untracked(() => this.day.setValue(day));
    });
  }
}
