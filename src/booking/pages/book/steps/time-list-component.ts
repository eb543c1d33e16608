import { Component, computed, inject, linkedSignal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { DayTimesComponent } from '../../../services/choosing/day-times-component';
import { FreeTimesComponent } from '../../../services/choosing/free-times-component';
import { NotBookableComponent } from '../../../services/choosing/not-bookable-component';
import { RateChange } from '../../../services/choosing/rate-change';
import { type TimeOption, daysAfter } from '../../../services/choosing/time-days';
import { ANY_RATING } from '../../../services/pro-choice';
import { BookChoices } from '../book-choices';
import { BookSteps } from '../book-steps';
import { BookTimes, pickText } from '../book-times';

const ORDINALS = ['First Time:', 'Second Time:', 'Third Time:'];
const PROMPTS = ['Select First Time:', 'Select Second Time:', 'Select Third Time:'];

/** Lists the times that can be booked right away. Several visits a week are chosen one after the other. */
@Component({
  selector: 'app-time-list',
  imports: [AlertComponent, DayTimesComponent, FreeTimesComponent, NotBookableComponent, TranslatePipe],
  templateUrl: './time-list-component.html',
  styleUrls: ['./step.scss', './time-list-component.scss'],
})
export class TimeListComponent {
  private readonly steps = inject(BookSteps);
  private readonly rateChange = inject(RateChange);
  protected readonly choices = inject(BookChoices);
  protected readonly times = inject(BookTimes);
  protected readonly free = this.times.free;

  /** Only the day of the chosen time is listed, until "Show More Days" is pressed. */
  private readonly chosenDay = computed(() =>
    this.free.isPrivate() ? undefined : this.free.chosen().at(0)?.date,
  );
  protected readonly onlyDay = linkedSignal(this.chosenDay);
  protected readonly listedDays = computed(() =>
    this.free.days().filter(({ date }) => date === (this.onlyDay() ?? date)),
  );

  protected readonly picks = computed(() =>
    this.free.chosen().map(({ value }, index) => ({ label: ORDINALS[index], text: pickText(value, 'cccc') })),
  );
  protected readonly prompt = computed(() => PROMPTS[this.times.position()]);
  protected readonly nextDays = computed(() => {
    const previous = this.free.chosen()[this.times.position() - 1];
    return previous ? daysAfter(this.free.days(), previous) : this.free.days();
  });

  protected readonly changeServiceRates = async () => {
    const [property, service] = [this.choices.property(), this.choices.service()];
    if (property && service)
      await this.rateChange.changeServiceRates(
        property.id,
        service.key,
        this.free.notBookable()?.minimumRate,
      );
  };

  protected selectTime(time: TimeOption): void {
    this.times.pick(time);
    void this.steps.goNext();
  }

  /** Drops the chosen pro. If other pros don't offer the service, the page returns to the details. */
  protected viewAllAvailability(): void {
    this.choices.keep({ rating: ANY_RATING.filter });
    this.choices.choosePro(null);
  }
}
