import { Component, booleanAttribute, computed, input, model } from '@angular/core';
import { Validators } from '@angular/forms';
import { controlOf } from '~/core/forms/control-of';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { DatepickerComponent } from '~/ui-kit/elements/datepicker/datepicker-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { formatDateForAPI } from '../times/booking-days';
import {
  type WindowChoice,
  type WindowRules,
  changeWindow,
  finishTimes,
  getTimesErrorText,
  isCompleteWindow,
  isIssueWithSelectedTimes,
  offeredWindow,
  startTimes,
} from '../times/window-rules';

/**
 * Fields for the earliest start and the latest finish of a job request, with notes. They show errors once the
 * `veskForm` around them is submitted. Send `offeredWindow(rules, window)` once `isCompleteWindow` is true for it.
 *
 *     <app-request-window [rules]="rules()" [window]="window()" (windowChange)="params.set({ window: $event })" />
 */
@Component({
  selector: 'app-request-window',
  imports: [DatepickerComponent, SelectComponent, TextComponent, TranslatePipe],
  templateUrl: './request-window-component.html',
  styleUrl: './request-window-component.scss',
  host: { '[class.headed]': 'headed()' },
})
export class RequestWindowComponent {
  readonly rules = input.required<WindowRules>();
  readonly window = model.required<WindowChoice>();
  /** Whether each pair of fields has a heading, and is just called "Date" and "Time". */
  readonly headed = input(false, { transform: booleanAttribute });
  /** A note with markup, shown while the window starts today. */
  readonly sameDayNote = input('');

  protected readonly offered = computed(() => offeredWindow(this.rules(), this.window()));
  protected readonly noEarlierTimes = computed(() =>
    startTimes(this.rules(), this.offered().start_date_no_earlier_than),
  );
  protected readonly noLaterTimes = computed(() => finishTimes(this.rules(), this.offered()));
  protected readonly startsToday = computed(
    () => this.offered().start_date_no_earlier_than === this.rules().clock.today,
  );
  protected readonly timesErrorText = computed(() => {
    const { isFlexible, duration } = this.rules();
    return isFlexible && isIssueWithSelectedTimes(this.offered(), duration)
      ? getTimesErrorText(duration)
      : '';
  });

  protected readonly noEarlierDate = this.field('start_date_no_earlier_than');
  protected readonly noEarlierTime = this.field('start_time_no_earlier_than');
  protected readonly noLaterDate = this.field('end_date_no_later_than');
  protected readonly noLaterTime = controlOf(
    () => this.offered().end_time_no_later_than,
    [Validators.required, () => (this.endsTooEarly() ? { invalidTimeRange: true } : null)],
  );
  protected readonly dayOf = formatDateForAPI;

  protected change(change: Partial<WindowChoice>): void {
    this.window.set(changeWindow(this.rules(), this.offered(), change));
  }

  private field(name: keyof WindowChoice) {
    return controlOf(() => this.offered()[name], Validators.required);
  }

  private endsTooEarly(): boolean {
    // Skips the control's first validation, which comes before the inputs are set.
    if (!this.noEarlierTime.value) return false;
    return Object.values(this.offered()).every(Boolean) && !isCompleteWindow(this.offered());
  }
}
