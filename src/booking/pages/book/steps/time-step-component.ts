import { Component, computed, inject } from '@angular/core';
import { controlOf } from '~/core/forms/control-of';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { VeskDateScrollerComponent } from '~/ui-kit/layout/date-scroller/vesk-date-scroller-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { VeskTimeScrollerComponent } from '~/ui-kit/layout/time-scroller/vesk-time-scroller-component';
import { AcceptanceCardComponent } from '../../../services/acceptance-card/acceptance-card-component';
import { DayRangesComponent } from '../../../services/day-ranges/day-ranges-component';
import { RATING_CHOICES } from '../../../services/pro-choice';
import { SAME_DAY_NOTE } from '../../../services/times/window-rules';
import { BookChoices } from '../book-choices';
import { BookTimes } from '../book-times';
import { StepButtonsComponent } from './step-buttons-component';
import { TimeListComponent } from './time-list-component';

@Component({
  selector: 'app-time-step',
  imports: [
    AcceptanceCardComponent,
    AlertComponent,
    DayRangesComponent,
    LoaderComponent,
    SelectComponent,
    StepButtonsComponent,
    TextComponent,
    TimeListComponent,
    TranslatePipe,
    VeskDateScrollerComponent,
    VeskTimeScrollerComponent,
  ],
  templateUrl: './time-step-component.html',
  styleUrl: './step.scss',
})
export class TimeStepComponent {
  protected readonly choices = inject(BookChoices);
  protected readonly times = inject(BookTimes);

  protected readonly sameDayNote = SAME_DAY_NOTE;
  protected readonly ratings = RATING_CHOICES.map(({ filter, name }) => ({ value: filter, viewValue: name }));
  protected readonly ratingField = controlOf(() => this.times.rating()?.filter);
  /** False if a chosen pro has no times: the notice about it already offers a request. */
  protected readonly offersRequest = computed(() => {
    const { hasDays, isEmpty } = this.times.free;
    const isOffered = hasDays() || (isEmpty() && !this.choices.pro());
    return this.times.mode() === 'single' && isOffered && !this.choices.isReschedule();
  });

  protected changeRating(rating: string): void {
    this.choices.keep({ rating, picked: undefined });
  }

  protected switchToRequestTimeView(): void {
    this.choices.keep({ view: 'window', picked: undefined, rating: this.times.rating()?.filter });
  }

  protected switchToConfirmedTimes(): void {
    this.choices.keep({ view: undefined, windowDays: undefined, windowHours: undefined });
  }
}
